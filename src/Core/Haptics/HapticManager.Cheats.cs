using System.Globalization;

namespace Core.Haptics;

/// <summary>Debug controls that play each haptic type and custom patterns.</summary>
public sealed partial class HapticManager : ICheatProvider
{
    int _templateID;
    string _timing = "30,10,30",
        _amplitudes = "110,160,80";

    public int Priority => 100_000;

    public IEnumerable<CheatList> Cheats
    {
        get
        {
            if (!_player.IsAvailable)
                yield break;
            var types = Enum.GetValues<HapticType>().OrderBy(type => (uint)type);
            yield return new CheatList(
                "Haptic",
                0,
                new CheatItem.GroupV([
                    .. types.Select(type => Button(type.ToString(), () => _player.Play(type))),
                    new CheatItem.GroupV(new CheatItem.Text("Timing"), Input(_timing, text => _timing = text)),
                    new CheatItem.GroupV(
                        new CheatItem.Text("Amplitude"),
                        Input(_amplitudes, text => _amplitudes = text)
                    ),
                    Button("PlayPattern", PlayPattern),
                    new CheatItem.GroupH(
                        new CheatItem.Text("Template"),
                        new CheatItem.IncrementInt(_templateID, id => _templateID = id, 1)
                    ),
                    Button("PlayTemplate", () => _player.PlayTemplate(_templateID)),
                ]).SetTitle("!Feedbacks")
            );
        }
    }

    static CheatItem.Input Input(string value, Action<string> entered) => new(value, text =>
        {
            entered(text);
            return (CheatAction.None, text);
        });

    CheatItem.Button Button(string label, Action play) => new(label, () =>
        {
            if (IsEnabled)
                play();
            else
                Log.Warning("[HapticManager] disabled");
            return CheatAction.None;
        });

    void PlayPattern()
    {
        if (_timing == "" || _amplitudes == "")
            Log.Warning("[HapticManager] disabled");
        else
            _player.Play(Parse<long>(_timing), Parse<int>(_amplitudes));
    }

    static T[] Parse<T>(string list)
        where T : IParsable<T> =>
        Array.ConvertAll(list.Split(','), number => T.Parse(number, CultureInfo.InvariantCulture));
}
