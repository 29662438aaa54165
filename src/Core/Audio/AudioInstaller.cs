using Engine.Sound;
using Newtonsoft.Json.Linq;

namespace Core.Audio;

public static class AudioInstaller
{
    public static void Install(DependencyContainer project)
    {
        Func<string, SoundClip> open = project.Has<ISoundLoader>() ? project.Get<ISoundLoader>().Open : Ogg.Open;
        Register(project.Get<AssetRegistry>(), project.Get<Content>(), open);
        project.Bind<AudioController>();
        project.BindSetup<AudioManager>();
    }

    /// <summary>
    /// Registers each sound file under its name, such as "sounds/tap"; "tap.2.ogg" is a variant of it. Playback
    /// settings and the sounds of each game state are defined in the audio configuration.
    /// </summary>
    static void Register(AssetRegistry registry, Content content, Func<string, SoundClip> open)
    {
        var settings = ContentExtensions.ReadConfig(content.PathOf("configs/Audio.json"), ParseSettings);
        foreach (var file in Directory.EnumerateFiles(content.PathOf("sounds"), "*.ogg"))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            if (name.Contains('.'))
                continue;
            registry.Add(
                new(
                    $"sounds/{name}",
                    name,
                    typeof(AudioAsset),
                    () => Load(file, settings["Assets"]?[name], open),
                    IsTemplate: true
                )
            );
        }
        foreach (var (name, config) in (JObject)settings["Configs"]!)
            registry.Add(
                new($"audio/{name}", name, typeof(AudioConfig), () =>
                    Json.Deserialize<AudioConfig>(config!.ToString())!
                )
            );
    }

    /// <summary>Parses the configuration and checks the entries, which are otherwise read only on first use.</summary>
    static JObject ParseSettings(string text)
    {
        var settings = Json.Parse(text);
        Check<AudioAsset>("Assets");
        Check<AudioConfig>("Configs");
        return settings;

        void Check<T>(string section)
        {
            var entries = settings[section] as JObject ?? throw new InvalidDataException($"\"{section}\" is missing");
            foreach (var (name, entry) in entries)
                _ = Json.DeserializeContent<T>(entry!.ToString())
                    ?? throw new InvalidDataException($"\"{name}\" is empty");
        }
    }

    static AudioAsset Load(string file, JToken? settings, Func<string, SoundClip> open)
    {
        var asset = Json.Deserialize<AudioAsset>(settings?.ToString() ?? "{}")!;
        asset.Reference = new($"sounds/{Path.GetFileNameWithoutExtension(file)}");
        asset.Clip = open(file);
        var variants = Directory.GetFiles(
            Path.GetDirectoryName(file)!,
            $"{Path.GetFileNameWithoutExtension(file)}.*.ogg"
        );
        asset.Variants = [.. variants.Order(StringComparer.Ordinal).Select(open)];
        return asset;
    }
}
