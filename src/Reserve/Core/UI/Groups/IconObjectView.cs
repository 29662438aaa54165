namespace Core.UI;

/// <summary>Shows one instance of a template, such as an animated icon named in a configuration.</summary>
public sealed class IconObjectView : Element
{
    [Inject]
    readonly DependencyContainer _services = null!;

    SceneObject? _iconObject;

    /// <summary>Replaces the icon. An invalid reference only removes the old one.</summary>
    public TemplateReference? Reference
    {
        set
        {
            _iconObject?.Destroy();
            _iconObject = null;
            if (!value.IsReferenceValid())
                return;
            _iconObject = value!.Load().Object;
            _iconObject.MoveTo(Object);
            _services.InjectTree(_iconObject);
            _iconObject.IsActiveSelf = true;
        }
    }
}
