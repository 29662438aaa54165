namespace Core.Audio;

/// <summary>One playback of a sound, from its fade-in to its fade-out.</summary>
sealed class AudioTrack(AudioAsset asset, SoundGroup group, Loop loop)
{
    readonly SoundVoice _voice = new(group);
    Tween? _fade;

    public bool IsPlaying => _voice.IsPlaying;

    /// <summary>Whether the track is fading out.</summary>
    public bool IsEnding { get; private set; }

    /// <summary>Seconds until the fade-out of this cycle; infinite if the clip neither loops nor fades.</summary>
    public float SecondsLeft =>
        asset.Loop || asset.FadeOut.HasFade
            ? (_voice.Clip!.Seconds - _voice.Position) / _voice.Pitch - asset.FadeOut.Duration
            : float.PositiveInfinity;

    public Task Play(float volume, CancellationToken ct)
    {
        _voice.Clip = asset.TakeClip();
        _voice.Loops = asset.Loop;
        _voice.Pitch = asset.Pitch is { From: 0, To: 0 } ? 1 : asset.Pitch.Random();
        _voice.Volume = asset.Volume * volume * (asset.FadeIn.HasFade ? asset.FadeIn.Range.From : 1);
        _voice.Play();
        return Fade(asset.FadeIn, volume, ct);
    }

    /// <summary>Cancels the fade-out and returns to full volume.</summary>
    public Task Resume(float volume, CancellationToken ct)
    {
        IsEnding = false;
        if (!asset.FadeIn.HasFade)
            _voice.Volume = asset.Volume * volume;
        return Fade(asset.FadeIn, volume, ct);
    }

    /// <returns><c>false</c> if the track was already stopping or was resumed during the fade.</returns>
    public async Task<bool> Stop(float volume, CancellationToken ct)
    {
        if (IsEnding)
            return false;
        IsEnding = true;
        await Fade(asset.FadeOut, volume, ct);
        if (IsEnding)
            StopImmediately();
        return IsEnding;
    }

    public void StopImmediately() => _voice.Stop();

    /// <summary>Fades from the current volume, replacing any running fade.</summary>
    async Task Fade(FadeSettings settings, float volume, CancellationToken ct)
    {
        _fade?.Kill();
        if (!settings.HasFade)
            return;
        var (from, to) = (_voice.Volume, settings.Range.To * asset.Volume * volume);
        _fade = loop.Tweens.Start(
            new Tween(settings.Duration, t => _voice.Volume = float.Lerp(from, to, t), settings.At)
        );
        using (ct.UnsafeRegister(static fade => ((Tween)fade!).Kill(toEnd: true), _fade))
            await _fade.Ended;
    }
}
