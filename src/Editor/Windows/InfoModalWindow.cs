namespace Editor.Windows;

/// <summary>Shows a result. The message may have color tags, and scrolls if it is long.</summary>
sealed class InfoModalWindow : ModalWindow<InfoMessageModel>
{
    const float Width = 440,
        MaxTextHeight = 400,
        TextWidth = Width - 40;

    readonly Label _message = ToolText.Of("");
    readonly Element _area;

    public InfoModalWindow(ToolRoot root)
        : base(root, Width)
    {
        var scroll = new ScrollArea(_message) { Place = Place.Fill(0, 0, 16, 0) };
        _area = Body.Append(new Element { scroll, new ScrollBar(scroll, ToolArt.ScrollBarScale) });
        Footer.AddButton("OK", CloseClicked, ButtonStyle.Primary).FixedSize = new(64, ToolArt.ControlHeight);
    }

    public void Show(string title, string message) => Show(new InfoMessageModel(title, message));

    public override void CloseClicked()
    {
        Hide();
        Model.OkHandler?.Invoke();
    }

    protected override void AfterShow() => UpdateShown();

    protected override void UpdateShown()
    {
        SetTitle(Model.Title);
        _message.SetLiteral(Model.Message);
        _area.Place = Place.Top(Math.Clamp(_message.Measure(TextWidth).Y, 1, MaxTextHeight));
    }
}
