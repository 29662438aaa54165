namespace Kernel.Pipes;

public interface IPipeController
{
    /// <summary>Advances the pipe if its state is <see cref="PipeState.Ready"/>.</summary>
    void Tick(float deltaTime);
    IPipeSectionView? GetItemView(IPipeItemSection item);
}

/// <summary>Spawns a pipe's items, lays its sections out along the track and detects overflow.</summary>
public abstract class PipeController<TPipeModel, TItem> : IPipeController
    where TPipeModel : IPipeModel
    where TItem : class, IPipeItemSection
{
    readonly IAbsorptionSpring? _absorptionSpring;
    readonly float _trackLength;

    protected PipeController(TPipeModel pipeModel, IPipeModelView view)
    {
        Model = pipeModel;
        View = view;
        _absorptionSpring = pipeModel.GetItems<IAbsorptionSpring>().FirstOrDefault();
        foreach (var data in pipeModel.SplineDatas)
        {
            var spline = new Spline();
            spline.AddBezierNodes(data);
            SplineContainer.Add(spline);
        }
        view.Initialize();
        _trackLength = SplineContainer.Length;
        if (_trackLength <= 0)
            throw new ArgumentException("The pipe's track has no length", nameof(pipeModel));
    }

    public TPipeModel Model { get; }
    public IPipeModelView View { get; }
    public SplineContainer SplineContainer => View.SplineContainer;

    public void Tick(float deltaTime)
    {
        if (Model.State != PipeState.Ready)
            return;
        Model.Tick(deltaTime);
        Absorb();
        Spawn();
        var offset = LayOut(deltaTime);
        if (offset > _trackLength && Model.DampeningSpring is not { IsActive: true })
        {
            offset = DropTail(offset);
            if (offset > _trackLength)
                OnPipeOverflow();
        }
        UpdateOffset(offset, offset / _trackLength);
        Model.LateUpdate(deltaTime);
    }

    public abstract IPipeSectionView? GetItemView(IPipeItemSection item);

    /// <summary>Returns the next item to spawn without taking it, or <c>null</c> if there is none.</summary>
    protected abstract TItem? GetNextSpawnItem();

    /// <summary>Takes the next item to spawn.</summary>
    protected abstract TItem ShiftSpawnItem();

    protected virtual void BeforeSpawn() { }

    protected virtual void AfterSpawn() { }

    protected virtual void UpdateItemSection(TItem item, int splineIndex, float progress, Vector3 position) =>
        item.UpdateSection(splineIndex, progress, position);

    protected virtual void UpdateItemView(TItem item, IPipeSectionView itemView, float deltaTime)
    {
        itemView.SetActive(true);
        itemView.UpdateData(deltaTime);
    }

    /// <summary>Receives the length of the train, in level units and as a fraction of the track.</summary>
    protected virtual void UpdateOffset(float offset, float offsetNormalized) { }

    protected virtual void OnPipeOverflow() => Model.State = PipeState.Overflow;

    void Absorb()
    {
        if (_absorptionSpring == null)
            return;
        var sections = Model.Sections;
        var length = 0f;
        float? toLastItem = null;
        for (var i = 0; i < sections.Count; i++)
        {
            length += 2 * sections[i].Radius;
            if (sections[i] is TItem)
                toLastItem = length;
        }
        var excess = (toLastItem ?? length) - _trackLength;
        if (excess > 0)
            _absorptionSpring.Absorb(excess);
        else
            _absorptionSpring.Discharge();
    }

    void Spawn()
    {
        while (!Model.IsFreeMode && GetNextSpawnItem() is { } next && Model.SpawnSpring.Radius >= next.Radius)
        {
            BeforeSpawn();
            var item = ShiftSpawnItem();
            Model.ShrinkSpawn(item.Radius);
            Model.Add(item);
            if (GetNextSpawnItem() == null)
                Model.SetFreeMode(true);
            AfterSpawn();
        }
    }

    /// <returns>The length of the train.</returns>
    float LayOut(float deltaTime)
    {
        var sections = Model.Sections;
        var offset = 0f;
        for (var i = 0; i < sections.Count; i++)
        {
            var section = sections[i];
            if (section is TItem item)
                Place(item, offset, deltaTime);
            offset += 2 * section.Radius;
        }
        return offset;
    }

    void Place(TItem item, float offset, float deltaTime)
    {
        var distance = offset + item.Radius;
        var (index, progress) = SplineContainer.Locate(distance);
        UpdateItemSection(item, index, distance / _trackLength, SplineContainer.EvaluatePosition(index, progress));
        if (GetItemView(item) is not { } view)
            return;
        if (offset < 0)
            view.SetActive(false);
        else
            UpdateItemView(item, view, deltaTime);
    }

    /// <summary>Drops transparent sections from the tail until the train fits. The head is never dropped.</summary>
    float DropTail(float offset)
    {
        for (var i = Model.Sections.Count - 1; i > 0 && offset > _trackLength; i--)
        {
            var section = Model.Sections[i];
            if (section is ISpring)
                continue;
            if (!section.IsTransparent)
                break;
            Model.Remove(section, addHollow: true);
            offset -= 2 * section.Radius;
        }
        return offset;
    }
}
