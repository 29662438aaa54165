using Engine.Graphics;
using Engine.Testing;

namespace Scenes;

public sealed class SoundsTestScene : TestScene
{
    const string Prefix = "sounds/";

    static readonly string[] Pieces = ["home", "level", "streak"];

    public override string About => "a sound board: the music and every effect, each as the game plays it";

    AudioManager _audio = null!;
    Mixer _mixer = null!;

    public override void Install(DependencyContainer services)
    {
        ProfileServices.Install(services);
        AudioInstaller.Install(services);
    }

    public override void Build(DependencyContainer services)
    {
        _audio = services.Get<AudioManager>();
        _mixer = services.Get<Mixer>();
        var effects = new Grid
        {
            Columns = 4,
            Cell = new(193, 104),
            Gap = new(16),
        };
        foreach (
            var name in services
                .Get<AssetRegistry>()
                .Entries.Where(entry => entry.Type == typeof(AudioAsset))
                .Select(entry => entry.Name)
                .Order()
        )
            if (!Pieces.Contains(name))
                effects.Add(
                    new Button(name, () => _audio.PlaySound(new(Prefix + name)), Theme.Brand) { Text = TextKind.Small }
                );

        var music = new Grid
        {
            Columns = 4,
            Cell = new(193, 126),
            Gap = new(16),
        };
        music.Add(new Button("Home", () => Change(0)));
        music.Add(new Button("Level", () => Change(1)));
        music.Add(new Button("Streak", () => Change(2)));
        music.Add(new Button("None", () => Change(-1), Theme.Steel));

        var canvas = services.Get<Canvas>();
        canvas.Add(new Backdrop());
        canvas.Add(
            new WindowFrame("Sounds")
            {
                new Card
                {
                    Heading("Music"),
                    new Slider(volume => _mixer.Music.Volume = volume) { Value = 1 },
                },
                new Card
                {
                    Heading("Effects"),
                    new Slider(volume => _mixer.Effects.Volume = volume) { Value = 1 },
                },
                music,
                new ScrollArea(effects) { FixedSize = new(820, 1010) },
            }
        );
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(2);
        host.Click("Home");
        host.Click("belt");
        host.Click("Level");
        host.Step(2);
        if (_mixer.PlayingCount < 3)
            throw new InvalidOperationException("The music did not cross-fade");
        shoot("");
    }

    void Change(int piece)
    {
        foreach (var (i, name) in Pieces.Index())
            if (i == piece)
                _audio.PlayMusic(new(Prefix + name));
            else
                _audio.StopMusic(new(Prefix + name));
    }

    static Label Heading(string key) => new(key, TextKind.Value) { Side = Side.Start, Grow = 1 };
}
