/*
 * Plays scenes and looks, at each picture, for texts that are cut or shrunk too far in any
 * language, in a wide and a tall window. Misfits are collected in a set and checked once at the
 * end, so a failing run lists all of them.
 */
using Core.Localization;
using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Scenes.Tests;

public class TextFitTests
{
    /// <summary>A text that does not fit shrinks. Below this share of its size it looks like a mistake.</summary>
    const float MinScale = 0.72f;

    static readonly (int Width, int Height)[] Sizes = [(1366, 768), (720, 1280)];

    [
        Theory,
        InlineData("busyhome"),
        InlineData("quests"),
        InlineData("shop"),
        InlineData("results"),
        InlineData("bingo"),
        InlineData("sprints")
    ]
    public void Texts_fit_in_every_language(string name)
    {
        var scene = TestScene.All().Single(scene => scene.Name == name);
        using var host = new HeadlessHost(scene.Open);
        var misfits = new HashSet<string>();

        scene.Play(host, shot =>
        {
            // English comes last again, so the scene plays on in it. Texts found twice are merged
            // by the set.
            foreach (var locale in Enum.GetValues<Locale>().Append(Locale.EN))
            {
                host.Until(host.Get<LocalizationManager>().Set(locale));
                foreach (var (width, height) in Sizes)
                {
                    host.Resize(width, height);
                    misfits.UnionWith(FindMisfits(host).Select(text => $"{locale} {name}{shot}-{width}: {text}"));
                }
            }
        });

        Assert.Empty(misfits);
    }

    /// <summary>
    /// Compares the size after fitting with the one asked for: at 40 the limit is 28.8, so a text
    /// drawn at 28 is reported. Labels without words are skipped.
    /// </summary>
    static IEnumerable<string> FindMisfits(HeadlessHost host) =>
        from label in host.FindAll<Label>()
        where
            label.Text is { } text && label.Words != "" && (text.IsCut || text.Style.Size < label.Style.Size * MinScale)
        select label.Words;
}
