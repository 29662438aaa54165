namespace Editor.Windows;

sealed record YesNoModel(string Title, string Message, Action? YesHandler = null, Action? NoHandler = null)
{
    public YesNoModel(string message, Action? yesHandler, Action? noHandler)
        : this("Important Decision", message, yesHandler, noHandler) { }
}

/// <summary>Asks a question. Closing the window answers no.</summary>
sealed class YesNoModalWindow : ModalWindow<YesNoModel>
{
    readonly Label _message;

    public YesNoModalWindow(ToolRoot root)
        : base(root)
    {
        _message = Body.AddLabel("");
        Footer.AddButton("YES", () => Answer(Model.YesHandler));
        Footer.AddButton("NO", CloseClicked, ButtonStyle.Primary);
    }

    /// <summary>Asks a question. One that is still open is answered with no.</summary>
    public override void Show(YesNoModel model)
    {
        if (IsVisible)
            CloseClicked();
        base.Show(model);
    }

    public Task<bool> Ask(string title, string message)
    {
        var answer = new TaskCompletionSource<bool>();
        Show(new(title, message, () => answer.SetResult(true), () => answer.SetResult(false)));
        return answer.Task;
    }

    public override void CloseClicked() => Answer(Model.NoHandler);

    protected override void BeforeShow()
    {
        SetTitle(Model.Title);
        _message.SetLiteral(Model.Message);
    }

    // The window hides first, because the handler may ask the next question.
    void Answer(Action? handler)
    {
        Hide();
        handler?.Invoke();
    }
}

sealed record InfoMessageModel(string Title, string Message, Action? OkHandler = null);

sealed class MessageModel(string message)
{
    public string Message { get; set; } = message;
}

/// <summary>Shows the progress of an operation. Only its owner can close it.</summary>
sealed class MessageModalWindow : ModalWindow<MessageModel>
{
    readonly Label _message;

    public MessageModalWindow(ToolRoot root)
        : base(root)
    {
        Header.SetVisible(false);
        Footer.SetVisible(false);
        Body.Padding = 24;
        _message = Body.AddLabel("");
        _message.Side = Side.Center;
    }

    public void Refresh() => _message.SetLiteral(Model.Message);

    public override void CloseClicked() { }

    protected override void BeforeShow() => Refresh();

    protected override void UpdateShown() => Refresh();
}
