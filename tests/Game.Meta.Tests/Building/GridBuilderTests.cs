using Game.Meta.Building;
using Xunit;

namespace Game.Meta.Tests.Building;

public sealed class GridBuilderTests
{
    [Fact]
    public void Layers_are_stacked_hidden_and_hollowed()
    {
        var builder = new GridBuilder();
        builder.CreateLayerFromBottom();
        builder.CreateLayerFromBottom();
        builder.SetLayersActiveFromBottom(false, bottom: false);
        builder.CleanInsideBlocksOfTopLayer();
        Assert.Equal([36, 100], builder.Root.CountBy(view => view.Position.Y).Select(layer => layer.Value));
    }

    [Fact]
    public void All_duplicates_are_dropped_and_the_rest_is_kept()
    {
        var builder = new GridBuilder
        {
            GridData = new([.. new[] { 0, 0, 1, 1, 2 }.Select(x => new GridElement(new(x, 0, 0), 0, 0))]),
        };
        builder.BuildGrid();
        Assert.Equal([0, 1, 2], builder.Root.Select(view => view.Position.X));
    }

    [Fact]
    public void A_stage_drawn_with_the_mouse_is_built_in_the_game()
    {
        using var player = Player.AtHome(level: 9);
        var host = player.Host;
        player.Get<MetaBuildingCheatProvider>().OpenGridBuilder();
        host.Click("Clear");
        var scene = host.Find<GridBuilderScene>();
        host.Click(scene.PlaceOf(new(2, 0, 5)));
        host.Click("Layer up");
        host.Click("Shape: Box");
        host.Click(scene.PlaceOf(new(2, 1, 5)));
        host.Click("Save");
        player.GoHome();

        Assert.Equal(
            [(new(2, 0, 5), MetaBuildingFormType.Box), (new Vector3Int(2, 1, 5), MetaBuildingFormType.Cylinder)],
            player.Get<MetaViewManager>().Grid!.Model.SortedBlocks.Select(block => (block.Coord, block.Form))
        );
        Assert.Contains(
            """{"Position":{"x":2,"y":1,"z":5},"MetaBuildingFormType":1,"MetaBuildingFormColor":0}""",
            host.Get<StageFiles>().Load("House").ToJson()
        );
    }
}
