namespace Core.UI;

/// <summary>A component that adds a text to the log lines of a <see cref="DebugStateBehaviour"/>.</summary>
public interface IAnimatorDebugInfoProvider
{
    string DebugInfo { get; }
}

/// <summary>Logs when an animator enters and leaves a state.</summary>
/// <param name="marker">Identifies the lines in the log.</param>
public sealed class DebugStateBehaviour(string marker)
{
    public void Attach(StateAnimator animator, string state)
    {
        animator.Entered += entered => Write("Enter", entered);
        animator.Left += left => Write("Exit", left);

        void Write(string change, string changed)
        {
            if (changed != state)
                return;
            var provider = animator.Object.Components.OfType<IAnimatorDebugInfoProvider>().FirstOrDefault();
            var info = provider == null ? "" : $"({provider.DebugInfo})";
            Log.Info($"[{nameof(DebugStateBehaviour)}]: {change} state {state} ({marker}) {info}");
        }
    }
}
