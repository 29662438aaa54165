using Engine.Graphics;
using Game.MechanicSpoiler;

namespace Scenes;

public sealed class MechanicsTestScene : TestScene
{
    public override string About => "the pictures with which the mechanics are announced, on one sheet";

    public override void Build(DependencyContainer services)
    {
        var sheet = new Grid
        {
            Columns = 5,
            Cell = new(200),
            Gap = new(12, 40),
            Pack = Align.Center,
            Place = Place.Center(1080),
        };
        foreach (var asset in MechanicSpoilerAsset.All)
            sheet.Add(new Picture(asset.SmallIcon));
        services.Get<Canvas>().Add([new Backdrop(), sheet]);
    }
}
