using System.Numerics;
using Engine.Graphics;

namespace Game.Meta.Building;

/// <summary>Celebrates a finished stage: it jumps in rays of light, and confetti falls.</summary>
sealed class PresentationView : Element
{
    const float Seconds = 1.1f,
        Growth = 0.1f;
    const int ConfettiPerColor = 14;

    [Inject]
    readonly Loop _loop = null!;

    [Inject]
    readonly Random _random = null!;

    readonly PrizeLight _light = new() { Place = Place.Center(1500, 1500, 0, 220) };
    readonly UIParticleSystem _confetti = new(ParticleArt.Confetti) { Place = Place.Center(1080, 1400, 0, 400) };

    public PresentationView()
    {
        Add([_light, Screen, _confetti]);
        _light.Object.IsActiveSelf = false;
        _confetti.Particles.Gravity = new(0, 900);
    }

    public BuildingScreen Screen { get; } = new();

    [EventHandler(MetaBuildingEvent.SHOW_PRESENTATION)]
    Task ActivatePresentation()
    {
        _light.Object.IsActiveSelf = true;
        foreach (
            var color in Enum.GetValues<MetaBuildingFormColor>().Where(color => color != MetaBuildingFormColor.Grey)
        )
            _confetti.Particles.Burst(
                default,
                ConfettiPerColor,
                BuildingArt.ToneOf(color).Tint.ToColor(),
                _random,
                800,
                34,
                2
            );
        return _loop.Play(Seconds, Show, Ease.Linear, Object.DestroyToken);

        void Show(float t)
        {
            var wobble = 0.14f * MathF.Sin(t * 3 * MathF.PI) * (1 - t);
            Screen.Stretch = new Vector2(1 + Growth * Ease.OutCubic(t)) + new Vector2(wobble / 2, -wobble);
            _light.Alpha = Ease.OutQuad(2 * t);
        }
    }

    [EventHandler(MetaBuildingEvent.RESET_PRESENTATION)]
    void ResetPresentation()
    {
        _light.Object.IsActiveSelf = false;
        _confetti.Particles.Clear();
        Screen.Stretch = Vector2.One;
    }
}
