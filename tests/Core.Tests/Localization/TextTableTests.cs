using System.Text;
using System.Text.RegularExpressions;
using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Core.Tests.Localization;

public partial class TextTableTests
{
    static readonly string Texts = Content.Find().PathOf("texts");
    static readonly string Root = Path.Combine(Texts, "..", "..");

    [Theory]
    [InlineData("a = b = c", "a", "b = c")]
    [InlineData("a==b", "a", "b")]
    [InlineData("=a=b", "a", "b")]
    [InlineData("a=  ", "a", "")]
    [InlineData(" # a = b", "# a", "b")]
    [InlineData("a = 1\r\na = 2", "a", "1")]
    [InlineData("a = one\\ntwo", "a", "one\ntwo")]
    [InlineData("# a = b")]
    [InlineData("a=")]
    [InlineData("=b")]
    [InlineData("a b")]
    public void Lines_are_keys_and_texts(string line, string? key = null, string? text = null)
    {
        var table = TextTable.Parse(line);
        if (key == null)
            Assert.Empty(table);
        else
            Assert.Equal(
                (key, text),
                Assert.Single(table.Select(pair => (pair.Key, pair.Value.ReplaceLineEndings("\n"))))
            );
    }

    /// <summary>With the same parameters in the same places, and no key twice.</summary>
    [Fact]
    public void Every_language_has_every_text()
    {
        var english = Read("en");
        var faults = new List<string>();
        foreach (var locale in Enum.GetValues<Locale>())
        {
            var table = Read(locale.Code());
            faults.AddRange(english.Keys.Except(table.Keys).Select(key => $"{locale}: {key} is missing"));
            faults.AddRange(table.Keys.Except(english.Keys).Select(key => $"{locale}: {key} is unknown in English"));
            faults.AddRange(
                table
                    .Where(pair =>
                        english.TryGetValue(pair.Key, out var text) && ParametersOf(text) != ParametersOf(pair.Value)
                    )
                    .Select(pair => $"{locale}: {pair.Key} has other parameters than in English")
            );
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void Every_letter_can_be_drawn()
    {
        using var host = new HeadlessHost();
        foreach (var locale in Enum.GetValues<Locale>())
        {
            var letters = string.Concat(Read(locale.Code()).Values)
                .EnumerateRunes()
                .Where(Rune.IsLetterOrDigit)
                .Distinct();
            Assert.All(letters, letter =>
                Assert.True(
                    new Text($"{letter}", TextStyle.Of(TextKind.Body), locale.Code()).Size.X > 0,
                    $"{locale}: {letter}"
                )
            );
        }
    }

    /// <summary>Keys are found where labels get their words, and by their first part wherever else they stand.</summary>
    [Fact]
    public void Every_key_in_the_code_has_a_text()
    {
        var known = AllKeys();
        var families = known.Where(key => key.Contains('.')).Select(key => key.Split('.')[0]).ToHashSet();
        var faults = new SortedSet<string>();
        foreach (var (file, code) in CodeIn("src"))
        {
            var shown = Shown().Matches(code).Select(match => match.Groups["key"].Value);
            var others = Dotted()
                .Matches(code)
                .Select(match => match.Groups["key"].Value)
                .Where(key => families.Contains(key.Split('.')[0]));
            foreach (var key in shown.Concat(others))
                if (!known.Contains(key))
                    faults.Add($"{file}: {key}");
        }
        Assert.Empty(faults);
    }

    /// <summary>Somewhere in the game or its scenes, at least as a beginning to which the code adds the rest.</summary>
    [Fact]
    public void Every_text_is_asked_for()
    {
        var code = string.Concat(CodeIn("src").Concat(CodeIn("tests/Scenes")).Select(file => file.Code));
        var beginnings = Begun().Matches(code).Select(match => match.Groups["key"].Value).ToHashSet();
        Assert.All(AllKeys(), key =>
            Assert.True(
                code.Contains($"\"{key}\"")
                    || code.Contains($"\"{key}:")
                    || beginnings.Any(start => key.StartsWith(start, StringComparison.Ordinal)),
                key
            )
        );
    }

    static HashSet<string> AllKeys() => [.. Read("en").Keys, .. Read("shared").Keys];

    static IEnumerable<(string File, string Code)> CodeIn(string folder) =>
        Directory
            .EnumerateFiles(Path.Combine(Root, folder), "*.cs", SearchOption.AllDirectories)
            .Where(file => !file.Contains("/obj/") && !file.Contains("/Art/"))
            .Select(file => (Path.GetFileName(file), File.ReadAllText(file)));

    static Dictionary<string, string> Read(string name) =>
        TextTable.Parse(File.ReadAllText(Path.Combine(Texts, $"{name}.txt")));

    static string ParametersOf(string text) =>
        string.Concat(Parameter().Matches(text).Select(match => match.Value).Distinct().Order());

    [GeneratedRegex(@"\{\d+")]
    private static partial Regex Parameter();

    [GeneratedRegex("""(new (Label|Button|WindowFrame|Plate|\w+Model)|\.Set)\("(?<key>[a-z]\w*(\.\w+)*)["":]""")]
    private static partial Regex Shown();

    [GeneratedRegex("""\$"(?<key>[a-z]\w*\.[\w.]*)\{""")]
    private static partial Regex Begun();

    /// <summary>The roots of modules and the names of recipes look alike.</summary>
    [GeneratedRegex("""(?<=")(?<key>[a-z]\w*(\.\w+)+)(?<!\.root)(?=["":])(?!", new\()""")]
    private static partial Regex Dotted();
}
