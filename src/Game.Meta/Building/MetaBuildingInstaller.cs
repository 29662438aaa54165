namespace Game.Meta.Building;

static class MetaBuildingInstaller
{
    public static void Install(Container state) => state.Bind<MetaBuildingManager>().Eager();
}
