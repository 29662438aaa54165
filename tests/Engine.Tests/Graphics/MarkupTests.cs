using Engine.Graphics;
using Xunit;

namespace Engine.Tests;

public class MarkupTests
{
    [Theory]
    [InlineData("plain < text > here", "plain < text > here:")]
    [InlineData("a<color=#102030>b</color>c", "a:|b:102030|c:")]
    [InlineData("<color=#10203000>b<color=nonsense>c</color>d", "b:10203000|c:|d:10203000")]
    [InlineData("a</color>b", "a:|b:")]
    [InlineData("<color=#102030>a<sprite name=\"coin\">b", "a:102030|coin:|b:102030")]
    public void A_color_applies_until_its_closing_tag(string text, string expected)
    {
        Assert.Equal(
            expected,
            string.Join('|', Markup.Split(text).Select(piece => $"{piece.Icon ?? piece.Words}:{piece.Color}"))
        );
        Assert.Equal(Markup.Strip(text), string.Concat(Markup.Split(text).Select(piece => piece.Words)));
    }
}
