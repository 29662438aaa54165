namespace Core.Audio;

/// <summary>Starts, stops and fades audio assets on the mixer.</summary>
public sealed class AudioController(Mixer mixer, Loop loop)
{
    const float MusicFadeOut = 0.3f,
        MusicFadeIn = 1.5f;

    readonly Dictionary<AudioAsset, AudioTrack> _musics = [];
    readonly Dictionary<AudioAsset, List<AudioTrack>> _sounds = [];
    readonly Dictionary<AudioAsset, (double Time, long Frame)> _starts = [];
    readonly SoundVoice _oneShots = new(mixer.Effects);

    /// <summary>The last volume of each one-shot sound that began in <see cref="_oneShotFrame"/>.</summary>
    readonly Dictionary<AudioAsset, float> _oneShotVolumes = [];
    long _oneShotFrame;
    int _silencers;
    Tween? _musicFade;

    public bool IsPlaying(AudioAsset asset) =>
        _musics.TryGetValue(asset, out var music) && music.IsPlaying
        || _sounds.TryGetValue(asset, out var sounds) && sounds.Count > 0;

    /// <summary>Starts music, or keeps it playing if it is already playing or fading out.</summary>
    public async Task PlayMusic(AudioAsset? asset, float volume = 1, CancellationToken ct = default)
    {
        if (asset?.Clip == null)
            return;
        if (!_musics.TryGetValue(asset, out var track))
            _musics[asset] = track = new(asset, mixer.Music, loop);
        if (track.IsEnding)
            await track.Resume(volume, ct);
        else if (!track.IsPlaying)
            await track.Play(volume, ct);
    }

    public async Task StopMusic(AudioAsset? asset, float volume = 1, CancellationToken ct = default)
    {
        if (asset != null && _musics.TryGetValue(asset, out var track) && await track.Stop(volume, ct))
            _musics.Remove(asset);
    }

    public void SetMusicMute(bool mute) => mixer.Music.IsMuted = mute;

    /// <summary>
    /// Plays a sound even if it is already playing. Each further copy in the same frame is half as loud, since many equal
    /// waves would add up to more than the mixer can play undistorted.
    /// </summary>
    public void PlayOneShot(AudioAsset? asset, float volume)
    {
        if (asset?.TakeClip() is not { } clip)
            return;
        if (_oneShotFrame != loop.Frame.Number)
            _oneShotVolumes.Clear();
        _oneShotFrame = loop.Frame.Number;
        if (_oneShotVolumes.TryGetValue(asset, out var last))
            volume = last / 2;
        _oneShotVolumes[asset] = volume;
        _oneShots.PlayOnce(clip, volume);
    }

    /// <summary>Plays a sound and completes when it ends, or at once if it is skipped as a rapid repeat.</summary>
    public async Task PlaySound(
        AudioAsset? asset,
        float volume,
        float percentClip = 0.3f,
        int frameCount = 2,
        CancellationToken ct = default
    )
    {
        if (asset?.Clip == null)
            return;
        var now = loop.Frame;
        if (
            _starts.TryGetValue(asset, out var last)
            && (now.Time - last.Time < asset.Clip.Seconds * percentClip || now.Number - last.Frame < frameCount)
        )
            return;
        _starts[asset] = (now.Time, now.Number);

        var track = new AudioTrack(asset, mixer.Effects, loop);
        if (!_sounds.TryGetValue(asset, out var tracks))
            _sounds[asset] = tracks = [];
        tracks.Add(track);
        var silencesMusic = asset.SilencesMusic && !mixer.Effects.IsMuted;
        if (silencesMusic)
            SilenceMusic(1);
        await track.Play(volume, ct);
        var end = loop.Frame.RealTime + track.SecondsLeft;
        // A cancelled sound is stopped below, too.
        await loop.Until(
            () => !track.IsPlaying || loop.Frame.RealTime >= end || ct.IsCancellationRequested,
            CancellationToken.None
        );
        await track.Stop(volume, ct);
        if (silencesMusic)
            SilenceMusic(-1);

        if (_starts.TryGetValue(asset, out last) && last.Frame == now.Number)
            _starts.Remove(asset);
        tracks.Remove(track);
    }

    public void StopSound(AudioAsset? asset)
    {
        if (asset != null && _sounds.TryGetValue(asset, out var tracks))
            tracks.ForEach(track => track.StopImmediately());
    }

    public void SetSoundMute(bool mute) => mixer.Effects.IsMuted = mute;

    /// <param name="change">The number of sounds that have begun or ended to silence the music.</param>
    void SilenceMusic(int change)
    {
        _silencers += change;
        var (from, to) = (mixer.Music.Fade, _silencers > 0 ? 0 : 1);
        _musicFade?.Kill();
        _musicFade = loop.Tweens.Start(
            new Tween(to == 0 ? MusicFadeOut : MusicFadeIn, t => mixer.Music.Fade = float.Lerp(from, to, t))
            {
                IsUnscaled = true,
            }
        );
    }
}
