using Kernel.Level;

namespace Game.MechanicSpoiler;

public static class MechanicsList
{
    /// <summary>Returns all <see cref="LevelMechanicIds"/> in their declared order.</summary>
    public static IEnumerable<string> GetList() => LevelMechanicsResolver.Names;
}
