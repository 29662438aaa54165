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

    /// <summary>Also compares the parameters. The host fails the test if a key is defined twice.</summary>
    [Fact]
    public void Every_language_has_every_text()
    {
        using var host = new HeadlessHost();
        var english = Read("en");
        var faults = english
            .Keys.Intersect(Read(TextFiles.Shared).Keys)
            .Select(key => $"{key} is also shared")
            .ToList();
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
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void Tables_of_all_features_are_joined_and_a_repeated_key_is_an_error()
    {
        using var host = new HeadlessHost();
        var folder = Directory.CreateTempSubdirectory();
        File.WriteAllText(Path.Combine(folder.CreateSubdirectory("home").FullName, "en.txt"), "a = 1\nb = 2");
        File.WriteAllText(Path.Combine(folder.CreateSubdirectory("shop").FullName, "en.txt"), "c = 3\nb = 4");

        host.Expect("Key 'b' is defined in both home");
        var table = TextTable.Parse(new TextFiles(folder.FullName).Read("en"));
        folder.Delete(recursive: true);

        Assert.Equal(["1", "2", "3"], table.Values);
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

    /// <summary>Finds keys that are passed to controls, and strings that differ from a key in the last part.</summary>
    [Fact]
    public void Every_key_in_the_code_has_a_text()
    {
        var known = AllKeys();
        var families = known.Where(key => key.Count('.') > 1).Select(FamilyOf).ToHashSet();
        var faults = new SortedSet<string>();
        foreach (var (file, code) in CodeIn("src"))
        {
            var shown = Shown().Matches(code).Select(match => match.Groups["key"].Value);
            var others = Dotted()
                .Matches(code)
                .Select(match => match.Groups["key"].Value)
                .Where(key => families.Contains(FamilyOf(key)));
            foreach (var key in shown.Concat(others))
                if (!known.Contains(key))
                    faults.Add($"{file}: {key}");
        }
        Assert.Empty(faults);
    }

    /// <summary>A key is used if code or a configuration contains it, or code builds it from a prefix.</summary>
    [Fact]
    public void Every_text_is_used()
    {
        var code = string.Concat(
            CodeIn("src").Concat(CodeIn("tests/Scenes")).Concat(CodeIn("content", "*.json")).Select(file => file.Code)
        );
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

    static string FamilyOf(string key) => key[..key.LastIndexOf('.')];

    static HashSet<string> AllKeys() => [.. Read("en").Keys, .. Read(TextFiles.Shared).Keys];

    static IEnumerable<(string File, string Code)> CodeIn(string folder, string pattern = "*.cs") =>
        Directory
            .EnumerateFiles(Path.Combine(Root, folder), pattern, SearchOption.AllDirectories)
            .Where(file => !file.Contains("/obj/") && !file.Contains("/Art/") && !file.Contains("/levels/"))
            .Select(file => (Path.GetFileName(file), File.ReadAllText(file)));

    static Dictionary<string, string> Read(string name) => TextTable.Parse(new TextFiles(Texts).Read(name));

    static string ParametersOf(string text) =>
        string.Concat(Parameter().Matches(text).Select(match => match.Value).Distinct().Order());

    [GeneratedRegex(@"\{\d+")]
    private static partial Regex Parameter();

    [GeneratedRegex("""(new (Label|Button|WindowFrame|Plate|\w+Model)|\.Set)\("(?<key>[a-z]\w*(\.\w+)*)["":]""")]
    private static partial Regex Shown();

    [GeneratedRegex("""\$"(?<key>[a-z]\w*\.[\w.]*)\{""")]
    private static partial Regex Begun();

    /// <summary>Excludes module roots and recipe names, which look like keys.</summary>
    [GeneratedRegex("""(?<=")(?<key>[a-z]\w*(\.\w+)+)(?<!\.root)(?=["":])(?!", new\()""")]
    private static partial Regex Dotted();
}
