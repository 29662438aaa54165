using System.Numerics;
using Engine.Graphics;

namespace Core.UI;

/// <summary>A text notice that slides up into position, then further up while fading out.</summary>
public sealed class TextNotice : Notice<TextNoticeModel>
{
    const float StartsAt = -250,
        EndsAt = 250;

    [Inject]
    readonly Loop _loop = null!;

    readonly Label _text = new(TextKind.Value);
    readonly Bubble _bubble = new();

    protected override Element Build()
    {
        IgnoresPointer = true;
        _bubble.Add(_text);
        return _bubble;
    }

    protected override Task ShowInitiation(CancellationToken ct)
    {
        _text.Show(Model.Text);
        Put(new(0, StartsAt), 0);
        return Task.CompletedTask;
    }

    protected override async Task ShowCompletion(CancellationToken ct)
    {
        await Move(Model.Position, 1, Model.DurationIn, Ease.OutBack, ct);
        Hide().Forget();
    }

    protected override Task HideInitiation(CancellationToken ct) =>
        Move(new(0, EndsAt), 0, Model.DurationOut, Ease.InBack, ct);

    Task Move(Vector2 to, float alpha, float seconds, Func<float, float> ease, CancellationToken ct)
    {
        var (from, before) = (_bubble.Place.Position, _bubble.Alpha);
        return _loop.Play(seconds, t => Put(Vector2.Lerp(from, to, t), float.Lerp(before, alpha, t)), ease, ct);
    }

    void Put(Vector2 at, float alpha)
    {
        _bubble.Place = Place.Center(0, 0, at.X, at.Y);
        _bubble.Alpha = Math.Clamp(alpha, 0, 1);
    }
}
