using Game.Quit;

namespace Bench.Figures;

/// <summary>A window that <see cref="ScreensFigure"/> opens. Subclasses are found automatically.</summary>
abstract class MeasuredWindow
{
    /// <summary>Brings the game into a state in which the window can open, and returns a new model for it.</summary>
    public abstract Task<WindowModel> Prepare(WindowedGame game);
}

sealed class QuitPrompt : MeasuredWindow
{
    public override Task<WindowModel> Prepare(WindowedGame game) =>
        Task.FromResult<WindowModel>(new QuitWindowModel("bench"));
}

sealed class LanguageList : MeasuredWindow
{
    public override Task<WindowModel> Prepare(WindowedGame game) =>
        Task.FromResult<WindowModel>(new SelectLanguageWindowModel());
}
