using Game.Services.Haptics;
using Xunit;

namespace Game.Services.Tests.Haptics;

public class HapticPlayerTests
{
    [Theory]
    [InlineData("Google", "Pixel 7", 33, HapticType.MediumImpact, "27 at 160")]
    [InlineData("Google", "Pixel 3", 30, HapticType.MediumImpact, "30 at 184")]
    [InlineData("Google", "Pixel 7", 33, HapticType.Success, "20,40,20 at 120,180,120")]
    [InlineData("Google", "Pixel 8", 34, HapticType.None, "27 at 150")]
    [InlineData("Samsung", "Engine", 30, HapticType.Success, "engine 13")]
    [InlineData("Samsung", "Engine", 30, HapticType.DoubleClick, "effect 1")]
    [InlineData("Samsung", "Plain", 30, HapticType.Selection, "10 at 80")]
    [InlineData("Samsung", "Engine", 25, HapticType.Success, null)]
    [InlineData("Other", "Plain", 26, HapticType.BoxComplete, "0,100 at 0,80")]
    [InlineData("Other", "Plain", 25, HapticType.Success, null)]
    public void Each_phone_gets_its_own_vibration(
        string maker,
        string model,
        int api,
        HapticType type,
        string? expected
    )
    {
        var phone = new Phone(maker, model, api);
        Open(phone).Play(type);
        Assert.Equal(expected, phone.Played);
    }

    [Theory]
    [InlineData("Other", 0, 7.5f, "5000 at 1")]
    [InlineData("Other", 2, 0.0015f, "1 at 255")]
    [InlineData("Samsung", 0, 0.1f, "engine 100 at 0")]
    public void A_pulse_is_kept_within_the_motor_s_limits(string maker, float amplitude, float seconds, string expected)
    {
        var phone = new Phone(maker, "Engine", 30);
        Open(phone).Play(amplitude, 0, seconds);
        Assert.Equal(expected, phone.Played);
    }

    static IHapticPlayer Open(Phone phone)
    {
        var player = HapticPlayerFactory.CreateHapticPlayer(phone);
        player.Initialize(true);
        return player;
    }

    sealed record Phone(string Brand, string Model, int ApiLevel) : IVibrator, ISamsungHapticEngine
    {
        public string Manufacturer => Brand;
        public string? Played { get; private set; }

        public void Open() { }

        public void Cancel() { }

        public void Stop() { }

        public void Vibrate(long[] timings, int[] amplitudes) =>
            Played = $"{string.Join(',', timings)} at {string.Join(',', amplitudes)}";

        public void VibratePredefined(int effect) => Played = $"effect {effect}";

        public ISamsungHapticEngine OpenSamsungEngine() => Model == "Engine" ? this : throw new NotSupportedException();

        public void Play(int effect) => Played = $"engine {effect}";

        public void Vibrate(int amplitude, int milliseconds) => Played = $"engine {milliseconds} at {amplitude}";
    }
}
