using Core.Animators;
using Game.Tutorials.UI;

namespace Game.Tutorials;

/// <summary>Answers questions about the level tutorials in any game state.</summary>
sealed class TutorialProgress(Content content, IProfileManager profiles, IRemoteConfigRepository remote)
    : ITutorialProgress
{
    public IEnumerable<IRequirement> PendingRequirements
    {
        get
        {
            Tutorials.Refresh(remote);
            return (Tutorials.Config.Tutorials ?? [])
                .Where(entry => entry?.Reference is { } reference && !Profile.IsCompleted(reference))
                .SelectMany(entry => entry!.Requirements);
        }
    }

    public bool IsOpeningCompleted => Opening == null || Profile.IsCompleted(Opening);

    TutorialsConfig Tutorials => field ??= TutorialsConfig.Load(content, TutorialInstaller.CoreKey);
    TutorialProfile Profile => profiles.Get<TutorialProfile>();

    /// <summary>The first level's tutorial, which is the only one before the home screen.</summary>
    TutorialScriptReference? Opening => Tutorials.DefaultTutorials.FirstOrDefault()?.Reference;

    public void CompleteOpening()
    {
        if (Opening != null)
            Profile.CompleteTutorial(Opening);
    }
}

sealed class TutorialArrows(AdvisorController advisors) : ITutorialArrows
{
    public IDisposable Show(SceneObject target, float rotation)
    {
        var arrow = new ArrowAdvisorModel(
            new AnimationTargetTransform(target, realPosition: true),
            rotation,
            follow: true,
            0.6f
        )
        {
            OverrideSorting = true,
            SortingOrder = 1,
        };
        return new Disposable(advisors.Show(arrow).Destroy);
    }
}
