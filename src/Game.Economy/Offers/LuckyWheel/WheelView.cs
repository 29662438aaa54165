using System.Numerics;
using Engine.Graphics;

namespace Game.Economy.Offers;

/// <summary>The wheel of both windows. It only shows a sector that was drawn before.</summary>
sealed class WheelView : Element
{
    const float SpinSeconds = 3.5f,
        PauseSeconds = 0.5f;
    const int ExtraFullRotations = 5;

    /// <summary>How far from a sector's middle the wheel may stop, as a share of the sector.</summary>
    const float SectorRandomRange = 0.35f;

    static readonly AudioReference SoundTick = new("sounds/tick"),
        SoundSector = new("sounds/reward");

    [Inject]
    readonly Loop _loop = null!;

    [Inject]
    readonly Random _random = null!;

    [Inject]
    readonly IAudioManager _audio = null!;

    [Inject]
    readonly IHapticManager _haptics = null!;

    readonly Picture _disk = new();
    readonly Picture _pointer = new(OfferKindsArt.Pointer) { Place = Place.At(0.5f, 1, 90, 110, 0, 34) };
    readonly ListView _sectors = new(nameof(LuckyWheelRewardEntryView), new Element());
    readonly UIParticleSystem _sparks = new(ParticleArt.Spark, 40) { Place = Place.Center(10, 10, 0, 220) };

    public WheelView()
    {
        Place = Place.Center(OfferKindsArt.WheelSize, OfferKindsArt.WheelSize, 0, 14);
        _disk.Add(_sectors);
        Add([
            _disk,
            new Picture(OfferKindsArt.Rim),
            new Picture(OfferKindsArt.Hub) { Place = Place.Center(130, 130) },
            _pointer,
            _sparks,
        ]);
    }

    public List<LuckyWheelRewardEntryView> Cells => [.. _sectors.ActiveInstances<LuckyWheelRewardEntryView>()];

    public async Task Show(IReadOnlyList<Reward> rewards, bool isPremium, CancellationToken ct)
    {
        _disk.Sprite = OfferKindsArt.Disk(rewards.Count, isPremium);
        _disk.Object.Angle = 0;
        await _sectors.Spawn([.. rewards.Select(reward => new RewardEntry(reward.Entries.FirstOrDefault()?.Item))], ct);
        foreach (var (index, cell) in Cells.Index())
            cell.Object.Angle = -360f / rewards.Count * index;
    }

    /// <summary>Turns clockwise until a sector is under the pointer, and celebrates it.</summary>
    public async Task Spin(int target, CancellationToken ct)
    {
        var cells = Cells;
        if (target >= cells.Count)
            return;
        var jitter = (2 * _random.NextSingle() - 1) * SectorRandomRange;
        var distance = jitter + (cells.Count - target) % cells.Count + ExtraFullRotations * cells.Count;
        var passed = 0;
        await _loop.Play(SpinSeconds, Turn, Ease.OutCubic, ct);

        _pointer.Object.Angle = 0;
        cells[target].ActivateSelectAnimation(ct);
        _sparks.Particles.Burst(Vector2.Zero, 24, Theme.Gold.Tint.ToColor(), _random, 620, 56, 0.7f);
        _audio.PlaySound(SoundSector);
        for (var i = 0; i < 2; i++)
        {
            _haptics.Play(HapticType.Success);
            await _loop.DelayUnscaled(PauseSeconds, ct);
        }

        void Turn(float t)
        {
            // Counted in sectors, with the borders at whole numbers.
            var position = distance * t + 0.5f;
            _disk.Object.Angle = -360f / cells.Count * distance * t;
            _pointer.Object.Angle = 22 * Math.Max(0, 1 - position % 1 / 0.15f);
            if ((int)position == passed)
                return;
            passed = (int)position;
            _haptics.Play(HapticType.Selection);
            _audio.PlaySound(SoundTick);
        }
    }
}

/// <summary>The prize of one sector. The cell covers the wheel, so that it turns about the hub.</summary>
sealed class LuckyWheelRewardEntryView() : RewardEntryView(new(112, 42) { Place = Place.Center(170, 160, 0, 218) })
{
    public void ActivateSelectAnimation(CancellationToken ct) => Display.Pulse(0.45f, 0.9f, ct).Forget();

    protected override Element Build() => new Element { Display };
}
