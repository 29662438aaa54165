namespace Kernel.Pipes;

/// <summary>The view of a pipe's track.</summary>
public interface IPipeModelView
{
    SplineContainer SplineContainer { get; }
    SplineRenderer SplineRenderer { get; }

    /// <summary>Called once the container holds the track.</summary>
    void Initialize();
}

/// <summary>The view of one item in a pipe.</summary>
public interface IPipeSectionView
{
    void SetActive(bool isActive);
    void UpdateData(float deltaTime);
}

/// <summary>Creates and releases the views of a pipe's items.</summary>
public interface IPipeViewManager
{
    SplineContainer SplineContainer { get; }

    Task Initialize();
    IPipeSectionView? GetView(IPipeItemSection item);
    IPipeSectionView Spawn(IPipeItemSection item);
    void Despawn(IPipeItemSection item);
}
