using Engine.Testing;
using Xunit;

namespace Core.Tests.Common;

public class UtilityTests
{
    [Theory]
    [InlineData("item2", "item10", -1)]
    [InlineData("a", "ab", -1)]
    [InlineData("10", "x", -1)]
    [InlineData("level 12 b", "level 12 a", 1)]
    [InlineData("a15", "a150", -1)]
    [InlineData(" ", "a", -1)]
    [InlineData("", null, 0)]
    public void Texts_compare_by_the_numbers_in_them(string? a, string? b, int sign)
    {
        Assert.Equal(sign, Math.Sign(TextExtensions.NaturalCompare(a, b)));
        Assert.Equal(-sign, Math.Sign(TextExtensions.NaturalCompare(b, a)));
    }

    [Fact]
    public void Text_conversions_give_the_expected_results()
    {
        Assert.Equal("a_bc_def", "ABCDef".ToSnakeCase());
        Assert.Equal("player name text", "playerNameText".ToSentenceCase());
        Assert.Equal("-1 234 567", (-1234567).ToNumberGroups());
        Assert.Equal("c_d", "a_b_c_d".EscapePrefix('_', 2));
        Assert.Equal(@"a\nb\nc\nd", "a\r\nb\n\rc\rd".EncodeNewLines());
        Assert.Equal("Лиза 7!", "Лиза 🎈7!".RemoveEmoji());
    }

    [Theory]
    [InlineData(4, 0, 0.25f, -90)]
    [InlineData(1, 3, 0.25f, -67.5f)]
    public void The_middle_rotation_follows_the_path(float x, float y, float weight, float angle)
    {
        var turn = new SceneObject
        {
            Rotation = AnimationsHelper.GetMiddleRotation(new(0, 0, 5), new(1, 0, 0), new(x, y, 9), out var share),
        };
        Assert.Equal(
            (weight, angle),
            (share, turn.Angle),
            EqualityComparer<(float, float)>.Create(
                (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.001f
            )
        );
    }

    [Fact]
    public void Equal_modifiers_count_once()
    {
        Assert.Equal(45, ValueModifierUtil.ApplyModifiers(10, [new Modifier(2, 1.5f), new Modifier(3, 2)]));
        Assert.Equal(18, ValueModifierUtil.ApplyDistinctModifiers(10, [new Modifier(8, 1.5f), new Modifier(2, 1.5f)]));
    }

    [Fact]
    public void Callbacks_from_other_threads_run_on_the_main_thread()
    {
        using var host = new HeadlessHost(CommonInstaller.Install);
        SynchronizationContext? seen = null;
        Action note = () => seen = SynchronizationContext.Current;

        var other = new Thread(() => note.RunOnMainThread());
        other.Start();
        other.Join();
        Assert.Null(seen);
        host.Step();

        Assert.Same(host.Loop.Context, seen);
    }

    [Fact]
    public void The_device_keeps_one_id_across_starts()
    {
        using var device = new TestDevice();
        string id;
        using (new HeadlessHost(CommonInstaller.Install, device))
            id = Device.UserID;
        using (new HeadlessHost(CommonInstaller.Install, device))
            Assert.Equal(id, Device.VendorID);
        using (new HeadlessHost(CommonInstaller.Install))
            Assert.NotEqual(id, Device.UserID);
        Assert.True(Constants.Admin);
        Assert.True(
            Version.Parse(Device.Version) >= new Version(1, 3, 0),
            "below 1.3.0 old data is migrated again at every start"
        );
    }

    [Fact]
    public void All_classes_of_the_game_are_known()
    {
        Assert.Contains(typeof(SetupManager), ReflectionUtils.GetAllTypesOf<ISetupManager>());
        Assert.Contains(typeof(Modifier), ReflectionUtils.GetAllTypesOf<IValueModifier>());
        Assert.DoesNotContain(typeof(DependencyContainer), ReflectionUtils.GetAllTypes());
    }

    /// <summary>Equal if the multipliers are equal; sorts by the added value.</summary>
    sealed record Modifier(float AddValue, float Multiplier) : IComplexValueModifier
    {
        public int CompareTo(IComplexValueModifier? other) => AddValue.CompareTo(other!.AddValue);

        public bool Equals(IComplexValueModifier? other) => other!.Multiplier == Multiplier;

        public override int GetHashCode() => Multiplier.GetHashCode();
    }
}
