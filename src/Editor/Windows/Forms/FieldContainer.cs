using System.Reflection;
using Newtonsoft.Json;
using RectangleF = System.Drawing.RectangleF;

namespace Editor.Windows;

/// <summary>One property of a record, with the value it had when the form was built and the one that is staged.</summary>
sealed class FieldData
{
    readonly object _owner;
    readonly PropertyInfo _property;

    public FieldData(object owner, PropertyInfo property)
    {
        _owner = owner;
        _property = property;
        SourceValue = TargetValue = GetValue();
    }

    public string Name => _property.Name;
    public object? SourceValue { get; }
    public object? TargetValue { get; set; }

    /// <summary>Returns the record's value, not the staged one.</summary>
    public object? GetValue() => _property.GetValue(_owner);

    public void Apply() => Write(TargetValue);

    public void Revert() => Write(SourceValue);

    void Write(object? value)
    {
        if (_property.CanWrite)
            _property.SetValue(_owner, value);
    }
}

/// <summary>A form for a record's stored properties. Edits are staged, and can be applied and reverted any number of times.</summary>
sealed class FieldContainer
{
    readonly System.Collections.Generic.OrderedDictionary<Element, FieldData> _fields = [];
    readonly List<FieldContainer> _children = [];

    /// <summary>The property of the enclosing record that holds this one, or <c>null</c>.</summary>
    readonly FieldData? _fieldData;

    FieldContainer(object record, FieldData? fieldData)
    {
        _fieldData = fieldData;
        foreach (
            var property in record
                .GetType()
                .GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        )
            if (
                property.GetCustomAttribute<JsonPropertyAttribute>() is { } json
                && !property.IsDefined(typeof(HiddenFieldAttribute))
            )
                Add(json.PropertyName ?? property.Name, property.PropertyType, new(record, property));
    }

    public Column Root { get; } = new() { Gap = ToolArt.Gap, Align = Align.Stretch };

    public static FieldContainer Create(object record) => new(record, null);

    /// <summary>Appends a control that stages its edits in a field.</summary>
    public void Add(Element control, FieldData field) => _fields.Add(Root.Append(control), field);

    /// <summary>Appends another form, which is then applied and reverted with this one.</summary>
    public void Add(FieldContainer child)
    {
        Root.Add(child.Root);
        _children.Add(child);
    }

    /// <summary>Destroys a child of <see cref="Root"/>. Its field or its nested form is no longer written.</summary>
    public void Remove(Element element)
    {
        _fields.Remove(element);
        _children.RemoveAll(child => child.Root == element);
        element.Object.Destroy();
    }

    public void Apply() => ForEachField(static field => field.Apply());

    public void Revert() => ForEachField(static field => field.Revert());

    /// <summary>Reads a property of the record, or else of a nested one, by its declared name.</summary>
    public bool TryGetValue<T>(string name, out T? value)
    {
        value = default;
        if (_fields.Values.FirstOrDefault(field => field.Name == name) is { } found)
        {
            value = (T?)found.GetValue();
            return true;
        }
        foreach (var child in _children)
            if (child.TryGetValue(name, out value))
                return true;
        return false;
    }

    void Add(string label, Type type, FieldData field)
    {
        if (AddControl(label, type, field) != null)
            _fields.Add(Root.Elements.Last(), field);
        else if (!type.IsValueType && field.SourceValue is { } nested)
            Add(new FieldContainer(nested, field));
    }

    Element? AddControl(string label, Type type, FieldData field)
    {
        return field.SourceValue switch
        {
            _ when type == typeof(string) => Root.AddText(label, (string?)field.SourceValue ?? "", Stage),
            int value => Root.AddNumber(label, value, Stage),
            float value => Root.AddNumber(label, value, Stage),
            long value => Root.AddNumber(label, value, Stage),
            bool value => Root.AddToggle(label, value, Stage),
            Vector2 value => Root.AddVector(label, value, Stage),
            Vector3 value => Root.AddVector(label, value, Stage),
            Vector4 value => Root.AddVector(label, value, Stage),
            RectangleF value => Root.AddVector(label, value.ToVector4(), typed => Stage(new RectangleF(typed)), "XYWH"),
            Enum value => Root.AddDropdown(label, $"{value}", Enum.GetNames(value.GetType()), (_, name) =>
                Stage(Enum.Parse(value.GetType(), name))
            ),
            _ => null,
        };

        void Stage<T>(T value) => field.TargetValue = value;
    }

    void ForEachField(Action<FieldData> write)
    {
        foreach (var field in _fields.Values)
            write(field);
        _children.ForEach(child => child.ForEachField(write));
        if (_fieldData != null)
            write(_fieldData);
    }
}
