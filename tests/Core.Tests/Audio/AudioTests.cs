using Engine.Testing;
using Xunit;

namespace Core.Tests.Audio;

public sealed class AudioTests : IDisposable
{
    const int FramesPerStep = Mixer.Rate / 60;
    const short Half = short.MaxValue / 2;

    readonly HeadlessHost _host;
    readonly AudioManager _audio;
    readonly Mixer _mixer;
    readonly Dictionary<string, int> _loads = [];

    public AudioTests()
    {
        _host = new(project =>
        {
            ProfileServices.Install(project);
            project.Bind<AudioController>();
            project.BindSetup<AudioManager>();
        });
        _audio = _host.Get<AudioManager>();
        _mixer = _host.Get<Mixer>();
        _mixer.HasDevice = true;
        _host.Until(_host.Get<ISetupManager>().Setup([SetupID.Audio]));

        Asset(
            "calm",
            2,
            new()
            {
                Loop = true,
                FadeIn = FadeSettings.Create(0, 1, 0.5f),
                FadeOut = FadeSettings.Create(1, 0, 0.5f),
            }
        );
        Asset("lively", 2, new() { Loop = true });
        Asset("pop", 0.5f, new());
        Asset("slow", 0.5f, new() { Pitch = new(0.5f, 0.5f) });
        Asset("round", 0.5f, new() { Loop = true });
        Config("home", "calm");
        Config("level", "calm", "lively");
        Config("other", "lively");
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Music_shared_by_two_states_keeps_playing()
    {
        Enter("home");
        Hear(60);
        Assert.Equal(0.5f, Hear(1), 0.01f);

        Enter("home");
        Assert.All(Enumerable.Range(0, 60), _ => Assert.InRange(Hear(1), 0.4f, 0.51f));
        Assert.Equal((0.5f, 1), (MathF.Round(Hear(1), 2), _loads["calm"]));
    }

    [Fact]
    public void New_music_takes_over_and_unused_assets_are_released()
    {
        Enter("home");
        Hear(60);
        Enter("other");
        Assert.InRange(Hear(15), 0.6f, 0.99f);
        Hear(60);
        Assert.Equal(0.5f, Hear(1), 0.01f);
        Assert.Equal(1, _mixer.PlayingCount);

        Enter("other");
        Enter("home");
        Hear(60);
        Assert.Equal((2, 1), (_loads["calm"], _loads["lively"]));
    }

    [Fact]
    public void A_campaigns_sounds_stay_through_all_states_until_it_ends()
    {
        var campaign = new AudioConfig { Musics = [new("lively")] };
        _host.Until(_audio.Register("campaign", campaign));
        Enter("home");
        Assert.Equal(2, _mixer.PlayingCount);
        _audio.Unregister("campaign");
        Enter("home");
        Hear(2);
        Assert.Equal(1, _mixer.PlayingCount);
    }

    [Theory]
    [InlineData(0.3f, 2, 1, 1)]
    [InlineData(0.3f, 2, 8, 1)]
    [InlineData(0.3f, 2, 10, 2)]
    [InlineData(0, 2, 1, 1)]
    [InlineData(0, 2, 2, 2)]
    [InlineData(0, 0, 0, 2)]
    public void Rapid_repeats_are_dropped(float part, int frames, int later, int heard)
    {
        _audio.PlaySound(new("pop"), default, part, frames);
        _host.Step(later);
        _audio.PlaySound(new("pop"), default, part, frames);
        Assert.Equal(heard, _mixer.PlayingCount);
    }

    [Theory]
    [InlineData("pop", 30)]
    [InlineData("slow", 60)]
    [InlineData("round", 30)]
    public void Sounds_end_after_their_duration(string name, int frames)
    {
        _audio.PlaySound(new(name));
        Hear(frames - 2);
        Assert.Equal(0.5f, Hear(1), 0.01f);
        Hear(4);
        Assert.Equal(0, _mixer.PlayingCount);
    }

    [Fact]
    public void Music_is_silent_during_a_jingle_that_is_heard()
    {
        Asset("jingle", 1, new() { Volume = 0.2f, SilencesMusic = true });
        Enter("other");
        _audio.PlaySound(new("jingle"));
        Hear(30);
        Assert.Equal(0.1f, Hear(25), 0.01f);
        Hear(100);
        Assert.Equal(0.5f, Hear(1), 0.01f);

        _audio.Sound = false;
        _audio.PlaySound(new("jingle"));
        Hear(30);
        Assert.Equal(0.5f, Hear(1), 0.01f);
    }

    [Fact]
    public void A_sound_and_its_variants_take_turns()
    {
        SoundClip Variant(float volume) =>
            new([.. Enumerable.Repeat((short)(short.MaxValue * volume), Mixer.Rate / 10)], 1, Mixer.Rate);
        Asset("knock", 0.1f, new() { Variants = [Variant(0.2f), Variant(0.3f)] });
        foreach (var volume in (float[])[0.5f, 0.2f, 0.3f, 0.5f])
        {
            _audio.PlayOneShot(new("knock"));
            Assert.Equal(volume, Hear(10), 0.01f);
        }
    }

    [Fact]
    public void Copies_of_a_sound_in_one_frame_are_at_most_twice_as_loud()
    {
        _mixer.Effects.Volume = 0.1f; // Well below the mixer's own limit.
        Asset("knock", 0.1f, new());
        _audio.PlayOneShot(new("knock"));
        var one = Hear(10);
        for (var i = 0; i < 10; i++)
            _audio.PlayOneShot(new("knock"));
        Assert.Equal(10, _mixer.PlayingCount);
        Assert.InRange(Hear(10), one, 2 * one);
    }

    [Fact]
    public void A_stopped_sound_can_restart_immediately()
    {
        _audio.StopSound(new("pop"));
        Assert.Empty(_loads);
        _audio.PlaySound(new("pop"));
        Hear(5);
        _audio.StopSound(new("pop"));
        Hear(2);
        Assert.Equal(0, _mixer.PlayingCount);
        _audio.PlaySound(new("pop"));
        Assert.Equal(1, _mixer.PlayingCount);
    }

    [Fact]
    public void Disabled_audio_is_silent_and_the_setting_is_saved()
    {
        Enter("home");
        _audio.PlaySound(new("pop"));
        (_audio.Music, _audio.Sound) = (false, false);
        Hear(1);
        Assert.Equal(0, Hear(5), 0.001f);
        var profile = _host.Get<IProfileManager>().Get<AudioProfile>();
        Assert.Equal((false, false), (profile.Music, profile.Sound));

        _audio.Music = true;
        _audio.Mute = true;
        Hear(1);
        Assert.Equal(0, Hear(60), 0.001f);
        _audio.Mute = false;
        Assert.Equal(0.5f, Hear(60), 0.01f);
    }

    [Fact]
    public void A_missing_sound_is_logged_and_does_not_block_the_state()
    {
        Config("torn", "nowhere", "lively");
        _host.Expect("[Audio] nowhere");
        _host.Expect("[Audio] nothing");
        Enter("torn");
        Assert.Equal(0.5f, Hear(2), 0.01f);
        Enter("nothing");
    }

    [Fact]
    public void A_sound_that_failed_to_load_is_loaded_again()
    {
        _host.Expect("[Audio] late");
        _audio.PlaySound(new("late"));
        _host.Step(2);
        Asset("late", 0.5f, new());
        _audio.PlaySound(new("late"));
        Assert.Equal(0.5f, Hear(3), 0.01f);
    }

    [Fact]
    public void A_fade_can_follow_a_configured_curve()
    {
        var text = """{"FadeIn":{"Duration":1,"Type":1,"Curve":[{"Time":0,"Value":0.2},{"Time":1,"Value":0.2}]}}""";
        Asset("quiet", 2, Json.Deserialize<AudioAsset>(text)!);
        _audio.PlaySound(new("quiet"));
        Hear(40);
        Assert.Equal(0.1f, Hear(1), 0.01f);
    }

    /// <summary>Makes the same calls as a game state does on entry.</summary>
    void Enter(string state)
    {
        _audio.Clear();
        _host.Until(_audio.LoadConfigs([new(state)]));
        _audio.StopMusic();
        _host.Until(_audio.LoadAssets());
        _audio.PlayMusic();
    }

    /// <summary>Renders the next frames and returns the peak amplitude.</summary>
    float Hear(int frames)
    {
        var buffer = new float[FramesPerStep * 2];
        var loudest = 0f;
        for (var i = 0; i < frames; i++)
        {
            _host.Step();
            _mixer.Render(buffer);
            loudest = Math.Max(loudest, buffer.Max());
        }
        return loudest;
    }

    /// <summary>Registers a sound of constant amplitude.</summary>
    void Asset(string name, float seconds, AudioAsset asset) =>
        _host
            .Get<AssetRegistry>()
            .Add(
                new(
                    name,
                    name,
                    typeof(AudioAsset),
                    () =>
                    {
                        _loads[name] = _loads.GetValueOrDefault(name) + 1;
                        asset.Clip = new([.. Enumerable.Repeat(Half, (int)(seconds * Mixer.Rate))], 1, Mixer.Rate);
                        return asset;
                    },
                    IsTemplate: true
                )
            );

    void Config(string name, params string[] musics) =>
        _host
            .Get<AssetRegistry>()
            .Add(
                new(name, name, typeof(AudioConfig), () =>
                    new AudioConfig { Musics = [.. musics.Select(music => new AudioReference(music))] }
                )
            );
}
