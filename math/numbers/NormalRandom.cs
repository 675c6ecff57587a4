namespace Ostrel;

/// <summary>Random numbers with a normal distribution around 0. The same seed gives the same sequence.</summary>
public sealed class NormalRandom
{
    private readonly Random _random;

    // Box and Muller's method makes numbers in pairs: the second one is kept.
    private bool _hasSpare;
    private double _rand1;
    private double _rand2;

    public NormalRandom() => _random = new();

    public NormalRandom(int seed) => _random = new(seed);

    public double Next(double variance)
    {
        _hasSpare = !_hasSpare;
        if (!_hasSpare)
        {
            return Math.Sqrt(_rand1 * variance) * Math.Sin(_rand2);
        }

        _rand1 = -2 * Math.Log(Math.Max(_random.NextDouble(), 1e-100));
        _rand2 = 2 * Math.PI * _random.NextDouble();
        return Math.Sqrt(_rand1 * variance) * Math.Cos(_rand2);
    }
}
