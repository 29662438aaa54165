namespace Core.UI;

/// <summary>Plays a state of an animator.</summary>
public sealed class StateViewAnimator(StateAnimator target) : StateView<string>(target.Play);

/// <summary>Sets a flag or a trigger of an animator.</summary>
public sealed class StateViewAnimatorParameter(StateAnimator target)
    : StateView<IAnimatorParameterData?>(parameter => parameter?.Apply(target));

public interface IAnimatorParameterData
{
    void Apply(StateAnimator animator);
}

public sealed record BoolAnimatorParameterData(string Parameter, bool Value) : IAnimatorParameterData
{
    public void Apply(StateAnimator animator) => animator.SetBool(Parameter, Value);
}

public sealed record TriggerAnimatorParameterData(string Parameter) : IAnimatorParameterData
{
    public void Apply(StateAnimator animator) => animator.SetTrigger(Parameter);
}

/// <summary>Sets what a button does. A <c>null</c> action disables the button.</summary>
public sealed class StateViewButton(Pressable target)
    : StateView<Action?>(
        clicked =>
        {
            target.Clicked = clicked;
            target.IsInteractable = clicked != null;
        },
        target.Object
    );

public readonly record struct StateViewCanvasGroupData(
    float Alpha,
    bool Interactable = true,
    bool BlocksRaycasts = true,
    bool IgnoreParentGroups = false
);

/// <summary>Sets the opacity of an element, how it takes input, and whether those of its parents apply too.</summary>
public sealed class StateViewCanvasGroup(Element target)
    : StateView<StateViewCanvasGroupData>(
        data =>
        {
            target.Alpha = data.Alpha;
            target.IsInteractable = data.Interactable;
            target.IgnoresPointer = !data.BlocksRaycasts;
            target.IgnoresParentGroups = data.IgnoreParentGroups;
        },
        target.Object
    );

/// <summary>Tints a picture.</summary>
public sealed class StateViewGraphicColor(Picture target) : StateView<Color>(tint => target.Tint = tint, target.Object);

/// <summary>Sets the ink of a label.</summary>
public sealed class StateViewTextMaterial(Label target) : StateView<Ink?>(ink => target.Ink = ink, target.Object);

/// <summary>Sets the placement of an element in its parent.</summary>
public sealed class StateViewRectTransform(Element target)
    : StateView<Place>(place => target.Place = place, target.Object);

/// <summary>Sets the sorting order of an element.</summary>
public sealed class StateViewSortingGroupOrder(Element target)
    : StateView<int?>(order => target.Sorting = order, target.Object);

/// <summary>Sets the sprite of a level object.</summary>
public sealed class StateViewSprite(SpriteView target) : StateView<Sprite?>(sprite => target.Sprite = sprite);

/// <summary>Sets the material of a mesh in a level.</summary>
public sealed class StateViewRendererMaterial(CustomSpriteRenderer target)
    : StateView<SpriteMaterial?>(material => target.Material = material);

/// <summary>Tints a level object.</summary>
public sealed class StateViewSpriteColor(SpriteView target) : StateView<Color>(tint => target.Tint = tint);

/// <summary>Sets position, rotation and scale. For an element, the position is an offset from its layout.</summary>
public sealed class StateViewTransform(SceneObject target)
    : StateView<Pose>(
        pose =>
        {
            target.Position = pose.Position;
            target.Rotation = pose.Rotation;
            target.Scale = pose.Scale;
        },
        target
    );

/// <summary>Gives an object the placement, rotation and scale of another one.</summary>
public sealed class StateViewPresetTransform(SceneObject target)
    : StateView<SceneObject?>(preset => Copy(preset, target), target)
{
    static void Copy(SceneObject? preset, SceneObject target)
    {
        if (preset == null)
            return;
        target.Rotation = preset.Rotation;
        target.Scale = preset.Scale;
        if (target.Get<Element>() is { } element && preset.Get<Element>() is { } model)
            element.Place = model.Place;
        else
            target.SetWorldPosition(preset.WorldPosition());
    }
}
