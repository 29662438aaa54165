using Engine.Sound;
using Xunit;

namespace Engine.Tests;

public class SoundTests
{
    readonly Mixer _mixer = new();

    /// <summary>A clip of ten frames whose level halves in the middle.</summary>
    readonly SoundClip _step = new([.. Enumerable.Repeat(Half, 5), .. Enumerable.Repeat(Quarter, 5)], 1, Mixer.Rate);

    const short Half = 16384,
        Quarter = 8192;

    [Fact]
    public void An_ogg_file_keeps_its_length_and_channels()
    {
        var clip = Ogg.Read(Path.Combine(AppContext.BaseDirectory, "Sound", "tone.ogg"));
        Assert.Equal((0.1f, 2, 22050), (clip.Seconds, clip.Channels, clip.Rate));
        var left = clip.Samples.Where((_, i) => i % 2 == 0).ToArray();
        Assert.InRange(left.Max(), (short)12000, (short)20000);
        Assert.InRange(left.Zip(left.Skip(1), (a, b) => a < 0 && b >= 0).Count(up => up), 43, 45);
        Assert.InRange(clip.Samples.Where((_, i) => i % 2 == 1).Max(), (short)0, (short)2000);
    }

    [Theory]
    [InlineData(1, false, "5555522222000000000000000")]
    [InlineData(1, true, "5555522222555552222255555")]
    [InlineData(2, true, "5552255522555225552255522")]
    [InlineData(0.5f, false, "5555555553222222222200000")]
    public void Clips_play_at_their_pitch_and_loop_without_a_gap(float pitch, bool loops, string heard)
    {
        var voice = new SoundVoice(_mixer.Effects)
        {
            Clip = _step,
            Pitch = pitch,
            Loops = loops,
        };
        voice.Play();
        Assert.Equal(heard, Hear(25));
        Assert.Equal(loops, voice.IsPlaying);
    }

    [Fact]
    public void Volumes_multiply_and_change_without_a_jump()
    {
        var voice = Endless(_mixer.Music);
        voice.Volume = 0.5f;
        _mixer.Music.Volume = 0.5f;
        Assert.Equal("5443332221", Hear(10));
        Assert.Equal("111", Hear(3));

        voice.IsMuted = true;
        Hear(10);
        Assert.Equal("000", Hear(3));
        Assert.True(voice.IsPlaying);

        voice.IsMuted = false;
        _mixer.Effects.IsMuted = true;
        Hear(10);
        Assert.Equal("111", Hear(3));
        voice.Stop();
        Assert.Equal("1110000000", Hear(10));
        Assert.Equal((false, 0), (voice.IsPlaying, _mixer.PlayingCount));
    }

    [Fact]
    public void Many_sounds_stay_within_the_limit()
    {
        for (var i = 0; i < 9; i++)
            Endless(_mixer.Effects);
        Assert.Equal("999", Hear(3));
    }

    [Fact]
    public void Single_shots_mix_with_the_clip_and_follow_their_voice()
    {
        var voice = Endless(_mixer.Effects);
        voice.PlayOnce(_step, 0.5f);
        Assert.Equal("777776666655", Hear(12));
        voice.PlayOnce(_step);
        voice.IsMuted = true;
        Hear(5);
        Assert.Equal("00", Hear(2));
    }

    [Fact]
    public void Without_a_device_sounds_end_in_their_time()
    {
        var loop = new Loop(new FixedClock(0.1));
        var services = new DependencyContainer("Project");
        services.Bind(loop);
        services.Bind(_mixer);
        services.Start();
        loop.AddTicks(services);
        var clip = new SoundClip(new short[Mixer.Rate], 1, Mixer.Rate);
        var (once, endless) = (
            new SoundVoice(_mixer.Effects) { Clip = clip },
            new SoundVoice(_mixer.Music) { Clip = clip, Loops = true }
        );
        once.Play();
        endless.Play();
        endless.Position = 0.75f;

        for (var i = 0; i < 9; i++)
            loop.Step();
        Assert.Equal((true, 0.65f), (once.IsPlaying, MathF.Round(endless.Position, 2)));
        for (var i = 0; i < 2; i++)
            loop.Step();
        Assert.Equal((false, true, 1), (once.IsPlaying, endless.IsPlaying, _mixer.PlayingCount));
    }

    SoundVoice Endless(SoundGroup group)
    {
        var voice = new SoundVoice(group) { Clip = new([Half, Half], 1, Mixer.Rate), Loops = true };
        voice.Play();
        return voice;
    }

    /// <summary>Returns the next frames as digits, in tenths of full scale. Both channels must be equal.</summary>
    string Hear(int frames)
    {
        var buffer = new float[frames * 2];
        _mixer.Render(buffer);
        Assert.All(buffer.Chunk(2), pair => Assert.Equal(pair[0], pair[1]));
        return string.Concat(buffer.Chunk(2).Select(pair => Math.Clamp((int)(pair[0] * 10 + 0.001f), 0, 9)));
    }
}
