using Game.Services.Admin;

namespace Editor.Preview;

sealed class BotAdminController : IAdminController
{
    public UIModuleInjection GetInjection() =>
        new(nameof(BotAdminControl), AdminPanel.ROOT, nameof(BotAdminControl), 200);
}

/// <summary>The place of a bot's controls. The game has no bot, so its button is disabled.</summary>
sealed class BotAdminControl : UIModule
{
    protected override Element Build() => new AdminButton("Bot") { IsInteractable = false };
}
