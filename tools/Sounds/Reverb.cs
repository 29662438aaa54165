namespace Sounds;

/// <summary>A reverb of eight cross-fed, low-pass filtered delay lines.</summary>
sealed class Reverb
{
    static readonly double[] Lengths = [0.0297, 0.0371, 0.0411, 0.0437, 0.0531, 0.0591, 0.0671, 0.0733];

    readonly double[][] _lines;
    readonly double[] _gains,
        _dull = new double[8];
    readonly int[] _at = new int[8];

    public Reverb(int rate, double decay)
    {
        _lines = Array.ConvertAll(Lengths, length => new double[(int)(length * rate)]);
        _gains = Array.ConvertAll(Lengths, length => Math.Pow(0.001, length / decay));
    }

    public (double Left, double Right) Process(double left, double right)
    {
        Span<double> echoes = stackalloc double[8];
        var sum = 0.0;
        for (var i = 0; i < 8; i++)
        {
            _dull[i] += 0.5 * (_lines[i][_at[i]] - _dull[i]);
            sum += echoes[i] = _dull[i] * _gains[i];
        }
        for (var i = 0; i < 8; i++)
        {
            _lines[i][_at[i]] = (i % 2 == 0 ? left : right) + echoes[i] - sum / 4;
            _at[i] = (_at[i] + 1) % _lines[i].Length;
        }
        return (echoes[0] + echoes[2] - echoes[4] + echoes[6], echoes[1] + echoes[3] - echoes[5] + echoes[7]);
    }
}
