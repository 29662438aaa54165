namespace Sounds;

/// <summary>The waveform of one note as a function of time.</summary>
sealed record Wave(double Seconds, Func<double, double> At)
{
    public Wave With(Wave other, double gain) =>
        new(Math.Max(Seconds, other.Seconds), t => At(t) + (t < other.Seconds ? gain * other.At(t) : 0));
}

/// <summary>A stereo mix buffer. In a loop, sound past the end wraps to the start to hide the seam.</summary>
sealed class Take(double seconds, int rate = 44100, bool loops = false)
{
    public int Rate => rate;
    public double[] Left { get; } = new double[(int)(seconds * rate)];
    public double[] Right { get; } = new double[(int)(seconds * rate)];

    /// <param name="side">-1 is left, 1 is right.</param>
    public Take Add(double at, Wave wave, double gain = 1, double side = 0)
    {
        var (left, right) = (gain * Math.Cos((side + 1) * Math.PI / 4), gain * Math.Sin((side + 1) * Math.PI / 4));
        var start = (int)(at * rate);
        for (var i = 0; i < wave.Seconds * rate; i++)
        {
            var to = start + i;
            if (loops)
                to = (to + Left.Length) % Left.Length;
            else if (to >= Left.Length)
                break;
            var sample = wave.At((double)i / rate);
            Left[to] += sample * left;
            Right[to] += sample * right;
        }
        return this;
    }

    /// <summary>Adds reverb.</summary>
    /// <param name="decay">The reverb time in seconds.</param>
    public Take AddReverb(double decay, double share)
    {
        var reverb = new Reverb(rate, decay);
        for (var round = loops ? 0 : 1; round < 2; round++)
        for (var i = 0; i < Left.Length; i++)
        {
            var (left, right) = reverb.Process(Left[i], Right[i]);
            if (round == 0)
                continue; // The first pass only primes the reverb with the loop's tail.
            Left[i] += left * share;
            Right[i] += right * share;
        }
        return this;
    }

    public void Scale(double factor)
    {
        for (var i = 0; i < Left.Length; i++)
        {
            Left[i] *= factor;
            Right[i] *= factor;
        }
    }

    /// <summary>Fades the last seconds to silence.</summary>
    public Take FadeOut(double last)
    {
        var count = (int)(last * rate);
        for (var i = 0; i < count; i++)
        {
            var gain = (1 - Math.Cos(Math.PI * i / count)) / 2;
            Left[^(i + 1)] *= gain;
            Right[^(i + 1)] *= gain;
        }
        return this;
    }

    public void WriteWav(string path, int channels)
    {
        using var file = new BinaryWriter(File.Create(path));
        var bytes = Left.Length * channels * 2;
        file.Write("RIFF"u8);
        file.Write(36 + bytes);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)channels);
        file.Write(rate);
        file.Write(rate * channels * 2);
        file.Write((short)(channels * 2));
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(bytes);
        for (var i = 0; i < Left.Length; i++)
            if (channels == 1)
                Write((Left[i] + Right[i]) / Math.Sqrt(2));
            else
            {
                Write(Left[i]);
                Write(Right[i]);
            }

        void Write(double sample) => file.Write((short)Math.Round(Math.Clamp(sample, -1, 1) * short.MaxValue));
    }
}
