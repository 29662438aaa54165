using Kernel.Containers;
using Kernel.Level;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>An ingredient that joins a container to another one, which its value in a sketch names.</summary>
abstract class Link(string name, Effect effect) : Ingredient(name, effect)
{
    /// <summary>Returns whether two containers of a composed level are close enough.</summary>
    public virtual bool Reaches(SketchContainer container, SketchContainer other) => true;

    public override void Write(SketchWriter writer, ContainerData container, string value) =>
        Join(writer.Level, container, writer.Find(value));

    protected abstract void Join(LevelData level, ContainerData container, ContainerData other);
}
