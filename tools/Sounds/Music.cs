using static Sounds.Voices;

namespace Sounds;

/// <summary>Two calm pieces in the key of the other sounds. Both can go round for as long as somebody plays.</summary>
static class Music
{
    const int Rate = 32000;

    /// <summary>Chords as their bass and what lies above it.</summary>
    static readonly Dictionary<string, string[]> Chords = new()
    {
        ["D"] = ["D2", "A3 D4 E4 F#4 A4"],
        ["D/F#"] = ["F#2", "A3 D4 E4 F#4 A4"],
        ["Em"] = ["E2", "G3 B3 D4 E4 G4"],
        ["F#m"] = ["F#2", "A3 C#4 E4 F#4 A4"],
        ["G"] = ["G2", "G3 B3 D4 F#4 B4"],
        ["A"] = ["A2", "A3 C#4 B3 E4 A4"],
        ["Asus"] = ["A2", "A3 D4 E4 G4 A4"],
        ["Bm"] = ["B2", "F#3 B3 D4 F#4 A4"],
    };

    /// <summary>Without the note that would rub against its neighbours when it is held.</summary>
    static string[] Open(string chord) => chord.Split(' ') is [var a, var b, _, var c, ..] ? [a, b, c] : [];

    /// <summary>Morning light: a piano under felt, a thumb piano above it.</summary>
    public static Take Home()
    {
        const double tempo = 74;
        const string first = "D Bm G Asus D/F# Em G Asus", second = "G F#m Em Bm G D/F# Em Asus", third = "Bm G D A Bm G Em Asus";
        string[] parts = [first, first, second, third, first];
        string[] melodies =
        [
            "F#5:1.5 E5:.5 D5:2 | -:1 D5:.5 E5:.5 F#5:1 A5:1 | B5:1.5 A5:.5 F#5:2 | E5:4 | " +
            "F#5:1.5 E5:.5 D5:1 A4:1 | B4:1 D5:1 E5:2 | D5:1 B4:1 A4:1 B4:1 | A4:4",
            "F#5:1 A5:1 F#5:.5 E5:.5 D5:1 | -:1 B4:1 D5:1 F#5:1 | E5:1.5 D5:.5 B4:2 | A4:1 B4:1 E5:2 | " +
            "D5:1.5 E5:.5 F#5:2 | G5:1.5 F#5:.5 E5:2 | D5:1 E5:1 F#5:1 D5:1 | E5:4",
            "B4:2 D5:2 | C#5:3 A4:1 | B4:1.5 E5:.5 D5:2 | D5:1 F#5:3 | A5:1 G5:1 F#5:1 D5:1 | F#5:2 A4:2 | E5:1.5 F#5:.5 G5:1 E5:1 | D5:1 E5:3",
            "-:4 | -:2 D5:1 B4:1 | A4:4 | -:2 C#5:1 E5:1 | D5:4 | -:2 B4:1 D5:1 | E5:4 | -:4",
            "F#5:1.5 E5:.5 D5:2 | -:1 D5:.5 E5:.5 F#5:1 A5:1 | B5:1.5 A5:.5 F#5:2 | E5:4 | " +
            "F#5:1.5 E5:.5 D5:1 A4:1 | B4:1 D5:1 E5:2 | D5:2 B4:2 | A4:4",
        ];
        string[] patterns = ["02134312", "01324231", "02-3-4-1", "0213-312"];

        var take = new Take(parts.Length * 32 * 60 / tempo, Rate, loops: true);
        var score = new Score(take, tempo);
        foreach (var (part, chords) in parts.Index())
        {
            foreach (var (bar, name) in chords.Split(' ').Index())
            {
                var (beat, bass, chord) = (part * 32 + bar * 4, Chords[name][0], Chords[name][1]);
                score.Arpeggio(beat, chord, patterns[part == 3 ? 2 : (bar + part) % 2 + (bar == 7 ? 2 : 0)], Felt, part is 0 or 3 ? 0.26 : 0.31);
                score.Play(beat, Bass(bass), 0.26);
                if (bar % 2 == 1) score.Play(beat + 2.5, Bass(bass), 0.14);
                foreach (var note in Open(chord)) score.Play(beat, Air(note, 4 * score.Beat), part is 2 or 3 ? 0.035 : 0.022);
            }
            score.Melody(part * 32, melodies[part], note => Tongue(note, 1.3), 0.3, 0.15);
        }
        return take.Room(2.2, 0.1);
    }

    /// <summary>The belt runs: wooden bars that never hurry, and a tune that leaves room to think.</summary>
    public static Take Level()
    {
        const double tempo = 94;
        const string first = "D D G G Bm Bm Asus Asus", second = "Em Em G G D/F# D/F# A Asus";
        string[] parts = [first, first, first, second, first, first];
        string[] melodies =
        [
            "",
            "-:2 A4:.5 B4:.5 D5:1 | E5:1.5 D5:.5 B4:2 | -:2 D5:.5 E5:.5 F#5:1 | E5:1 D5:1 B4:2 | " +
            "-:2 F#5:.5 E5:.5 D5:1 | B4:1.5 A4:.5 F#4:2 | -:1 A4:1 B4:1 D5:1 | E5:4",
            "-:2 A5:.5 F#5:.5 E5:1 | D5:1.5 E5:.5 F#5:2 | -:2 B5:.5 A5:.5 F#5:1 | E5:1 F#5:1 D5:2 | " +
            "-:1 D5:1 E5:1 F#5:1 | A5:1.5 F#5:.5 E5:2 | -:2 D5:1 B4:1 | A4:4",
            "E5:3 F#5:1 | G5:2 E5:2 | D5:3 E5:1 | F#5:2 D5:2 | A4:3 B4:1 | D5:2 F#5:2 | E5:4 | -:4",
            "-:4 | -:2 F#5:1 A5:1 | -:4 | -:2 D5:1 B4:1 | -:4 | -:2 A4:1 D5:1 | -:4 | -:4",
            "-:2 A4:.5 B4:.5 D5:1 | E5:1.5 D5:.5 B4:2 | -:2 D5:.5 E5:.5 F#5:1 | E5:1 D5:1 B4:2 | " +
            "-:1 D5:1 E5:1 F#5:1 | A5:1.5 F#5:.5 E5:2 | D5:2 B4:2 | A4:4",
        ];
        string[] patterns = ["0-20-31-", "02-31-20", "0-23-013"];

        var take = new Take(parts.Length * 32 * 60 / tempo, Rate, loops: true);
        var score = new Score(take, tempo);
        foreach (var (part, chords) in parts.Index())
        {
            foreach (var (bar, name) in chords.Split(' ').Index())
            {
                var (beat, bass, chord) = (part * 32 + bar * 4, Chords[name][0], Chords[name][1]);
                score.Arpeggio(beat, chord, patterns[part == 4 ? 0 : bar % 4 == 3 ? 2 : bar % 2], note => Wood(note, 1.7), 0.34);
                score.Play(beat, Bass(bass), 0.26);
                score.Play(beat + 1.5, Bass(bass), 0.14);
                if (bar % 2 == 1) score.Play(beat + 3, Bass(bass), 0.16);
                if (bar % 2 == 0)
                    foreach (var note in Open(chord)) score.Play(beat, Air(note, 8 * score.Beat), part >= 3 ? 0.034 : 0.024);
            }
            score.Melody(part * 32, melodies[part], note => Tongue(note), 0.26, -0.15);
        }
        return take.Room(1.8, 0.11);
    }
}
