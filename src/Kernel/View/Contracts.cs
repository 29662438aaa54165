using Kernel.Animations;

namespace Kernel.View;

/// <summary>A view that carries the views of what belongs to its object.</summary>
public interface IAttachable
{
    void Attach(GraphObjectView view);
}

/// <summary>Goes from its open look (0) to its resting one (1), as a container is covered or freed.</summary>
public interface IFadeAbleView
{
    void SetFade(float value);
}

/// <summary>Any block that travels, as animations see it.</summary>
public interface IBlockColorFeatureView : IFadeAbleView
{
    /// <summary>How high it is: 0 in its place, 1 in full flight.</summary>
    float Raise { get; set; }

    SpringFigureEffect SpringEffect { get; }
}

/// <summary>Can be marked as something to pick.</summary>
public interface IRendererHighlight
{
    bool CurrentState { get; }
    void SetHighlight(bool state);
}
