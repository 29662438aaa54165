/*
 * Covers text helpers, the device identity and the reflection lookup. The text tests are plain
 * input and output pairs, whereas the identity test starts several hosts one after another,
 * because the static Device answers for the host that is running.
 */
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
        // Just the sign of a comparison matters, and swapping the arguments must flip it;
        // otherwise a sort could give inconsistent orders. Null and the empty text compare as
        // equal.
        Assert.Equal(sign, Math.Sign(TextExtensions.NaturalCompare(a, b)));
        Assert.Equal(-sign, Math.Sign(TextExtensions.NaturalCompare(b, a)));
    }

    [Fact]
    public void Text_conversions_give_the_expected_results()
    {
        Assert.Equal("a_bc_def", "ABCDef".ToSnakeCase());
        Assert.Equal("player name text", "playerNameText".ToSentenceCase());
        Assert.Equal("-1 234 567", (-1234567).ToNumberGroups());
        // Cuts everything up to and including the second underscore.
        Assert.Equal("c_d", "a_b_c_d".EscapePrefix('_', 2));
        // Each of \r\n, \n\r and a lone \r becomes one escaped line break, not two.
        Assert.Equal(@"a\nb\nc\nd", "a\r\nb\n\rc\rd".EncodeNewLines());
        Assert.Equal("Лиза 7!", "Лиза 🎈7!".RemoveEmoji());
    }

    [Fact]
    public void The_device_keeps_one_id_across_starts()
    {
        // The first two hosts share this device and so find the same stored id; the last host gets
        // a device of its own and therefore another id.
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
        Assert.Contains(typeof(UtilityTests), ReflectionUtils.GetAllTypesOf<UtilityTests>());
        Assert.DoesNotContain(typeof(DependencyContainer), ReflectionUtils.GetAllTypes());
    }
}
