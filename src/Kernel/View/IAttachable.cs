using Kernel.Animations;

namespace Kernel.View;

/// <summary>A view to which the views of its model's features are attached.</summary>
public interface IAttachable
{
    void Attach(GraphObjectView view);
}
