namespace Sounds;

/// <summary>Measures perceived loudness in decibels relative to full scale.</summary>
static class Loudness
{
    const double Window = 0.125;

    /// <summary>Returns the loudness of the loudest moment. Used for effects.</summary>
    public static double Peak(IReadOnlyList<double[]> channels, int rate) => Decibels(Moments(channels, rate).Max());

    /// <summary>Returns the average loudness. Used for music.</summary>
    public static double Mean(IReadOnlyList<double[]> channels, int rate) =>
        Decibels(Moments(channels, rate).Average());

    /// <summary>Removes what small speakers cannot play: everything below 250 Hz.</summary>
    public static double[] WithoutBass(double[] samples, int rate)
    {
        // Two sections form a Butterworth filter of the fourth order.
        foreach (var q in (ReadOnlySpan<double>)[0.5412, 1.3066])
        {
            var k = Math.Tan(Math.PI * 250 / rate);
            var a0 = 1 + k / q + k * k;
            samples = Filter(samples, (1 / a0, -2 / a0, 1 / a0, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0));
        }
        return samples;
    }

    static double Decibels(double power) => 10 * Math.Log10(power + 1e-12);

    /// <summary>The power in windows that overlap by half.</summary>
    static IEnumerable<double> Moments(IReadOnlyList<double[]> channels, int rate)
    {
        var heard = channels.Select(channel => Weight(channel, rate)).ToList();
        var length = (int)(Window * rate);
        for (var start = 0; start == 0 || start + length <= heard[0].Length; start += length / 2)
            yield return heard.Sum(channel => channel.Skip(start).Take(length).Sum(sample => sample * sample)) / length;
    }

    /// <summary>Applies ITU-R BS.1770 weighting: a boost above 1.5 kHz and a cut below 40 Hz.</summary>
    static double[] Weight(double[] samples, int rate)
    {
        var shelf = Filter(samples, Shelf(rate));
        return Filter(shelf, Highpass(rate));
    }

    static double[] Filter(double[] samples, (double B0, double B1, double B2, double A1, double A2) f)
    {
        var result = new double[samples.Length];
        double x1 = 0,
            x2 = 0,
            y1 = 0,
            y2 = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            var y = f.B0 * samples[i] + f.B1 * x1 + f.B2 * x2 - f.A1 * y1 - f.A2 * y2;
            (x2, x1, y2, y1) = (x1, samples[i], y1, y);
            result[i] = y;
        }
        return result;
    }

    static (double, double, double, double, double) Shelf(int rate)
    {
        const double q = 0.7071752369554196,
            high = 1.584864701130855,
            band = 1.258720930232562;
        var k = Math.Tan(Math.PI * 1681.974450955533 / rate);
        var a0 = 1 + k / q + k * k;
        return (
            (high + band * k / q + k * k) / a0,
            2 * (k * k - high) / a0,
            (high - band * k / q + k * k) / a0,
            2 * (k * k - 1) / a0,
            (1 - k / q + k * k) / a0
        );
    }

    static (double, double, double, double, double) Highpass(int rate)
    {
        const double q = 0.5003270373238773;
        var k = Math.Tan(Math.PI * 38.13547087602444 / rate);
        var a0 = 1 + k / q + k * k;
        return (1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0);
    }
}
