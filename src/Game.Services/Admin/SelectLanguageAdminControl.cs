/*
 * Adds a language button to the admin panel that moves to the next locale on each click and shows
 * its name. Build creates the button without text and OnInitialize fills in the current locale, so
 * Build has to run first.
 */
namespace Game.Services.Admin;

sealed class SelectLanguageAdminController : IAdminController
{
    public UIModuleInjection GetInjection() =>
        new(nameof(SelectLanguageAdminControl), AdminPanel.ROOT, nameof(SelectLanguageAdminControl), 400);
}

/// <summary>An admin button that steps through the first eight languages.</summary>
sealed class SelectLanguageAdminControl : UIModule
{
    const int LocaleCount = 8;

    [Inject]
    readonly ILocalizationManager _localization = null!;

    AdminButton _button = null!;

    public void ChangeLocale()
    {
        // The remainder wraps the value around: 2 leads to 3, and 7 leads to 8 % 8 = 0. The cast
        // relies on the locales 0 to 7 being defined in the enum.
        var next = (Locale)(((int)_localization.Locale + 1) % LocaleCount);
        _localization.SetNewLocale(next);
        _button.SetLiteral($"{next}");
    }

    protected override Element Build()
    {
        _button = new("", ChangeLocale) { Grow = 1 };
        return new Row { AdminKit.Text("Language"), _button };
    }

    protected override Task OnInitialize(CancellationToken ct)
    {
        _button.SetLiteral($"{_localization.Locale}");
        return Task.CompletedTask;
    }
}
