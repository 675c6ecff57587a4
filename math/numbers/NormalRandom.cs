namespace Ostrel;

/// <summary>Random numbers with a normal distribution around 0. The same seed gives the same sequence.</summary>
public sealed class NormalRandom
{
    private readonly Random random;

    // Box and Muller's method makes numbers in pairs: the second one is kept.
    private bool hasSpare;
    private double rand1;
    private double rand2;

    public NormalRandom() => random = new();

    public NormalRandom(int seed) => random = new(seed);

    public double Next(double variance)
    {
        hasSpare = !hasSpare;
        if (!hasSpare)
        {
            return Math.Sqrt(rand1 * variance) * Math.Sin(rand2);
        }

        rand1 = -2 * Math.Log(Math.Max(random.NextDouble(), 1e-100));
        rand2 = 2 * Math.PI * random.NextDouble();
        return Math.Sqrt(rand1 * variance) * Math.Cos(rand2);
    }
}
