namespace Engine;

/// <summary>One playback of a clip. The audio thread advances it; the main loop only posts requests.</summary>
sealed class Playback(SoundVoice voice, SoundClip clip, float volume, bool canLoop)
{
    float _gain = voice.Gain * volume;
    float _wantedPosition = -1;
    volatile bool _isStopped;
    volatile bool _isOver;

    public SoundClip Clip => clip;
    public double Frame { get; private set; }
    public bool IsOver => _isOver;

    public void Stop() => _isStopped = true;

    public void MoveTo(float seconds) => Interlocked.Exchange(ref _wantedPosition, Math.Max(0, seconds));

    /// <summary>Adds its samples to both channels. A stopped playback fades out within this call.</summary>
    public void Mix(Span<float> into)
    {
        var samples = clip.Samples;
        var step = Begin();
        var right = clip.Channels > 1 ? 1 : 0;
        var loops = Loops;
        var change = ((_isStopped ? 0 : voice.Gain * volume) - _gain) / (into.Length / 2);

        for (var i = 0; i < into.Length && !_isOver; i += 2)
        {
            var frame = (int)Frame;
            var part = (float)(Frame - frame);
            var first = clip.Load(frame);
            var next =
                frame + 1 < clip.Frames ? frame + 1
                : loops && first == 0 ? 0
                : frame;
            var (a, b) = ((frame - first) * clip.Channels, (next - first) * clip.Channels);
            var gain = _gain / short.MaxValue;
            into[i] += (samples[a] + (samples[b] - samples[a]) * part) * gain;
            into[i + 1] += (samples[a + right] + (samples[b + right] - samples[a + right]) * part) * gain;
            _gain += change;
            Advance(step, loops);
        }
        if (_isStopped)
            _isOver = true;
    }

    /// <summary>Advances without producing samples.</summary>
    public void Skip(int frames)
    {
        Advance(Begin() * frames, Loops);
        if (_isStopped)
            _isOver = true;
    }

    bool Loops => canLoop && voice.Loops;

    double Begin()
    {
        var wanted = Interlocked.Exchange(ref _wantedPosition, -1);
        if (wanted >= 0)
            Frame = 0;
        Advance(Math.Max(0, wanted) * clip.Rate, Loops);
        return Math.Max(0, voice.Pitch) * clip.Rate / Mixer.Rate;
    }

    void Advance(double frames, bool loops)
    {
        Frame += frames;
        if (Frame < clip.Frames)
            return;
        if (loops && clip.Frames > 0)
            Frame %= clip.Frames;
        else
            _isOver = true;
    }
}
