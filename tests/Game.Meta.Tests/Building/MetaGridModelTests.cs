using Game.Meta.Building;
using Xunit;

namespace Game.Meta.Tests.Building;

public sealed class MetaGridModelTests
{
    const string Grid = """
        {"elements":[
        {"Position":{"x":1,"y":3,"z":1},"MetaBuildingFormType":1,"MetaBuildingFormColor":7},
        {"Position":{"x":1},"MetaBuildingFormColor":2,"Unknown":1},
        {"Position":{"z":4}},
        {"Position":{"x":1},"MetaBuildingFormColor":5}]}
        """;

    [Fact]
    public void Blocks_are_built_by_layer_and_the_first_in_a_cell_is_kept()
    {
        var blocks = Create(0).SortedBlocks;
        Assert.Equal([new(0, 0, 4), new(1, 0, 0), new(1, 3, 1)], blocks.Select(block => block.Coord));
        Assert.Equal(MetaBuildingFormColor.Grass, blocks[1].Color);
        Assert.Equal((MetaBuildingFormType.Cylinder, MetaBuildingFormColor.Red), (blocks[2].Form, blocks[2].Color));
    }

    [Fact]
    public void Shadows_cross_empty_layers_and_count_a_block_once()
    {
        var model = Create(0);
        model.SetCurrentLayer(0);
        Assert.Equal([new(1, 0, 0)], Land(0));
        Assert.Equal([new(1, 0, 0)], Land(0));
        Assert.Equal([new(1, 3, 1)], Land(1));
        Assert.Empty(Land(2));

        IEnumerable<Vector3Int> Land(int index)
        {
            model.SetModelPlace(model.SortedBlocks[index]);
            model.TryChangeLayer();
            model.UpdateCurrentLayer();
            return model
                .GetModelsOfType<ShadowBlockModel>()
                .Where(shadow => shadow.IsActive)
                .Select(shadow => shadow.Coord);
        }
    }

    [Fact]
    public void The_progress_is_shown_above_the_rearmost_block_of_its_layer()
    {
        var model = Create(2);
        model.FindActiveLayerCorner();
        Assert.Equal(new(1, 0, 0), model.LayerCorner);
    }

    [Fact]
    public void A_start_level_of_zero_is_refused() =>
        Assert.Contains(
            "StartLevelId",
            Assert.Throws<InvalidDataException>(new MetaBuildingBalanceConfig().Validate).Message
        );

    static MetaGridModel Create(int progress)
    {
        var id = 0;
        var model = new MetaGridModel(id, progress, isReady: true);
        model.Fill(GridData.Parse(Grid), () => ++id);
        model.UpdateBlocksStatesByProgress();
        return model;
    }
}
