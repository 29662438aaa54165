namespace Core.UI;

/// <summary>A slot whose modules are shown one after another in the same place.</summary>
public sealed class UIModuleSlideRoot(string id) : UIModuleRoot(id, new Element())
{
    /// <summary>
    /// Shows each slide and hides it before the next. The last stays; a single slide is shown at once.
    /// </summary>
    public async Task ActivateSliding(CancellationToken ct = default)
    {
        foreach (var slide in Injections)
            slide.Object.IsActiveSelf = false;
        for (var i = 0; i < Injections.Count; i++)
        {
            var slide = (UIInjectionView)Injections[i];
            slide.Object.IsActiveSelf = true;
            await slide.Show(immediate: Injections.Count == 1, ct);
            ct.ThrowIfCancellationRequested();
            if (i >= Injections.Count - 1)
                break;
            await slide.Hide(immediate: false, ct);
            slide.Object.IsActiveSelf = false;
            ct.ThrowIfCancellationRequested();
        }
    }
}

/// <summary>
/// Puts <see cref="UIInjectionView"/> modules into the <see cref="UIModuleSlideRoot"/> slots of a host, where they
/// stay inactive until <see cref="ActivateSliding"/>.
/// </summary>
public sealed class UIModuleSlideShowInjector : UIModuleInjector
{
    private protected override string LogTag => nameof(UIModuleSlideShowInjector);

    /// <summary>Returns whether a slide was placed or initialized again.</summary>
    public new async Task<bool> Inject(IUIModuleInjection? injection, CancellationToken ct = default) =>
        await base.Inject(injection, ct) != null;

    /// <summary>Runs the slide shows of all slots side by side. If one is cancelled, all slides are removed.</summary>
    public async Task ActivateSliding(CancellationToken ct = default)
    {
        try
        {
            await Task.WhenAll(Roots().Cast<UIModuleSlideRoot>().Select(root => root.ActivateSliding(ct)));
        }
        catch (OperationCanceledException)
        {
            RejectAll();
        }
    }

    private protected override bool Serves(UIModuleRoot root) => root is UIModuleSlideRoot;

    private protected override bool Accepts(UIModule module) => module is UIInjectionView;

    private protected override void Prepare(UIModule module) => module.Object.IsActiveSelf = false;

    private protected override void Place(UIModule module, UIModuleRoot root, bool isNew)
    {
        root.Remove(module);
        root.Insert(module);
    }
}
