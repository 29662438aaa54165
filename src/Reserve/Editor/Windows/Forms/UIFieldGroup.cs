using System.Reflection;

namespace Editor.Windows;

[AttributeUsage(AttributeTargets.Property)]
abstract class UIFieldBase : Attribute;

/// <summary>Marks a property that a tool window shows.</summary>
sealed class UIField(string label) : UIFieldBase
{
    public string Label => label;
}

/// <summary>A control that shows one property of any object that has it.</summary>
abstract class UIFieldContainer(PropertyInfo property, Element element)
{
    public string FieldName => property.Name;

    public Element GetElement() => element;

    public T GetElement<T>()
        where T : Element => (T)element;

    public T GetFieldValue<T>(object target) => (T)property.GetValue(target)!;

    public T GetElementValue<T>() => (T)GetElementValue();

    public abstract object GetElementValue();

    /// <param name="withNotification">Whether to call the control's handler if the shown value changes.</param>
    public abstract void SetElementValue(object target, bool withNotification);
}

/// <summary>Shows an integer or a float.</summary>
sealed class UINumberFieldContainer<T>(PropertyInfo property, NumberField<T> control)
    : UIFieldContainer(property, control)
    where T : struct, INumber<T>, IMinMaxValue<T>
{
    public override object GetElementValue() => GetElement<NumberField<T>>().Value;

    public override void SetElementValue(object target, bool withNotification)
    {
        var (field, value) = (GetElement<NumberField<T>>(), GetFieldValue<T>(target));
        var notifies = withNotification && field.Value != value;
        field.Value = value;
        if (notifies)
            field.Changed?.Invoke(value);
    }
}

sealed class UITextFieldContainer(PropertyInfo property, TextField control) : UIFieldContainer(property, control)
{
    public override object GetElementValue() => GetElement<TextField>().Value;

    public override void SetElementValue(object target, bool withNotification)
    {
        var (field, value) = (GetElement<TextField>(), GetFieldValue<string?>(target) ?? "");
        var notifies = withNotification && field.Value != value;
        field.Value = value;
        if (notifies)
            field.Changed?.Invoke(value);
    }
}

/// <summary>A group of controls that are found by their properties' names and refreshed together.</summary>
sealed class UIFieldGroup(Element? root = null, UIFieldGroup? parent = null)
{
    readonly System.Collections.Generic.OrderedDictionary<string, UIFieldContainer> _fields = [];

    public Element Root { get; } = root ?? new();
    public UIFieldGroup? Parent => parent;
    public List<UIFieldGroup> InlineContainers { get; } = [];

    /// <exception cref="ArgumentException">The group has a field of that name.</exception>
    public void AddField(UIFieldContainer field) => _fields.Add(field.FieldName, field);

    /// <summary>Shows an object's values without calling any handler.</summary>
    public void Update(object target)
    {
        foreach (var field in _fields.Values)
            field.SetElementValue(target, withNotification: false);
    }

    public Element? Q(string name) => _fields.GetValueOrDefault(name)?.GetElement();

    public T? Q<T>(string name)
        where T : Element => (T?)Q(name);
}
