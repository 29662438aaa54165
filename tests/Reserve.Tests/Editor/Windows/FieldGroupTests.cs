/*
 * Checks that updating a field group fills its controls without raising their change callbacks,
 * while a write to a single field can ask for the callback.
 */
using Engine.Testing;

namespace Editor.Tests.Windows;

public sealed class FieldGroupTests
{
    [Fact]
    public void A_field_group_refreshes_its_controls_silently()
    {
        using var host = new HeadlessHost();
        var changes = 0;
        var group = new UIFieldGroup();
        var field = new UINumberFieldContainer<int>(
            typeof(BombColorData).GetProperty("Lifetime")!,
            group.Root.AddNumber("", 0, _ => changes++)
        );
        group.AddField(field);
        group.Update(new BombColorData { Lifetime = 4 });
        Assert.Equal((4, 0), (group.Q<NumberField<int>>("Lifetime")!.Value, changes));

        field.SetElementValue(new BombColorData { Lifetime = 5 }, withNotification: true);
        Assert.Equal((5, 1), (field.GetElementValue<int>(), changes));
        Assert.Null(group.Q("Block"));
        // The group already holds this field, so a second add throws instead of replacing it.
        Assert.Throws<ArgumentException>(() => group.AddField(field));
    }
}
