namespace Game.Services.Haptics;

/// <summary>Selects the haptic player that suits the device.</summary>
static class HapticPlayerFactory
{
    public static IHapticPlayer CreateHapticPlayer(IVibrator? vibrator)
    {
        (IHapticPlayer Player, string Name) choice =
            vibrator == null ? (new DummyHapticPlayer(), "dummy")
            : Holds(() => Mentions(vibrator.Manufacturer, "samsung")) ? (new SamsungHapticPlayer(vibrator), "Samsung")
            : Holds(() => Mentions(vibrator.Brand, "google")) ? (new PixelHapticPlayer(vibrator), "pixel")
            : Holds(() => vibrator.ApiLevel >= WaveformHapticPlayer.MinApiLevel)
                ? (new WaveformHapticPlayer(vibrator), "waveform")
            : (new LegacyHapticPlayer(), "legacy");
        Log.Warning($"[Haptic] {choice.Name}");
        return choice.Player;
    }

    /// <summary>Runs a test of the device. One that fails to run counts as false.</summary>
    public static bool Holds(Func<bool> test)
    {
        try
        {
            return test();
        }
        catch (Exception)
        {
            return false;
        }
    }

    static bool Mentions(string text, string name) => text.Contains(name, StringComparison.OrdinalIgnoreCase);
}

static class HapticAndroidPlayerInstaller
{
    public static void Install(DependencyContainer project) =>
        project
            .Bind<IHapticPlayer>()
            .From(services => HapticPlayerFactory.CreateHapticPlayer(services.TryGet<IVibrator>()))
            .OnlyFor<HapticManager>();
}
