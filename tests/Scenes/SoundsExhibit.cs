/*
 * Makes its sounds from sine waves and plays them through two voices, one for music and one for
 * effects. Build creates the voices and ties the toggle, sliders and buttons to them or to the
 * mixer. Play switches the tune on through the toggle and fails if the voice has not moved, so it
 * checks sound as well as the picture.
 */
using Engine;
using Engine.Graphics;
using Engine.Testing;

namespace Scenes;

public sealed class SoundsExhibit : Exhibit
{
    public override string About => "a sound board: a tune that goes round without a gap, two effects, volumes and pitch";

    SoundVoice _music = null!, _effects = null!;

    public override void Build(Container services)
    {
        var mixer = services.Get<Mixer>();
        // Eight notes of 0.25 seconds make a loop of two seconds. Tone starts each note at zero
        // and lets it fade to almost nothing, so neither the joins nor the loop point click.
        _music = new(mixer.Music) { Clip = Tune(220, 330, 440, 550, 660, 550, 440, 330), Loops = true, Volume = 0.5f };
        _effects = new(mixer.Effects);
        var (pop, bell) = (Tone(660, 0.12f), Tone(1320, 1.2f));

        var canvas = services.Get<Canvas>();
        canvas.Add(new Backdrop());
        // The pitch slider adds 0.5 to its value, so its starting value of 0.5 gives a pitch of 1.
        canvas.Add(new WindowFrame("Sounds")
        {
            new Card { new SignPicture(Sign.Music), Heading("Tune"), new Toggle(isOn => Play(isOn)) },
            new Card { new SignPicture(Sign.Music), Heading("Music"), new Slider(volume => mixer.Music.Volume = volume) { Value = 1 } },
            new Card { new SignPicture(Sign.Sound), Heading("Effects"), new Slider(volume => mixer.Effects.Volume = volume) { Value = 1 } },
            new Card { new SignPicture(Sign.Speed), Heading("Pitch"), new Slider(value => _music.Pitch = 0.5f + value) { Value = 0.5f } },
            new Wrap { new Button("Pop", () => _effects.PlayOnce(pop)), new Button("Bell", () => _effects.PlayOnce(bell, 0.6f), Theme.Gold) },
        });
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(2);
        host.Click(host.Find<Toggle>());
        host.Step(20);
        // A picture cannot show that sound runs, so the position of the voice is tested instead.
        if (_music.Position <= 0) throw new InvalidOperationException("The tune does not play");
        shoot("");
    }

    void Play(bool isOn)
    {
        if (isOn) _music.Play();
        else _music.Stop();
    }

    static Label Heading(string key) => new(key, TextKind.Value) { Side = Side.Start, Grow = 1 };

    static SoundClip Tune(params float[] notes) => new([.. notes.SelectMany(note => Tone(note, 0.25f).Samples)], 1, Mixer.Rate);

    /// <summary>A struck string: a quick start, then it dies away to nothing.</summary>
    static SoundClip Tone(float pitch, float seconds)
    {
        var samples = new short[(int)(seconds * Mixer.Rate)];
        for (var i = 0; i < samples.Length; i++)
        {
            // Time is in seconds, while left falls evenly from 1 at the first sample to just above
            // 0 at the last.
            var (time, left) = ((float)i / Mixer.Rate, 1 - (float)i / samples.Length);
            // The second sine is an octave higher at 0.3 of the strength, so the sum stays within
            // 1.3 either way.
            var wave = MathF.Sin(time * pitch * MathF.Tau) + 0.3f * MathF.Sin(2 * time * pitch * MathF.Tau);
            // The last factor before 12000 reaches 1 after 5 milliseconds, which softens the
            // start. Squaring left makes the sound a quarter as loud halfway through. The peak
            // stays below 1.3 * 12000 = 15600, well inside the range of a short.
            samples[i] = (short)(wave * left * left * Math.Min(1, time * 200) * 12000);
        }
        return new(samples, 1, Mixer.Rate);
    }
}
