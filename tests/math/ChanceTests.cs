/*
 * Checks noise, a normal distribution, two shuffles and a digest by drawing thousands of values
 * and holding their averages and counts to bounds. Noise3 and the shuffles draw from RandomSource,
 * so their tests seed it first and get the same numbers on each run. That generator is static, so
 * the class joins the collection that xUnit does not run in parallel with itself.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

[Collection("Shared state")]
public class ChanceTests
{
    [Fact]
    public void Noise_is_smooth_even_and_repeats_with_its_seed()
    {
        RandomSource.Seed(3);
        var noise = new Noise3();
        RandomSource.Seed(3);
        var same = new Noise3();

        // 40000 steps of 0.001 lead from x = -20 to x = 20.
        var (sum, greatest, last) = (0.0, 0f, noise.Value(new(-20, 0.3f, 0.7f)));
        for (var i = 1; i <= 40000; i++)
        {
            var at = new Vector3(-20 + (i / 1000f), 0.3f, 0.7f);
            var value = noise.Value(at);
            Assert.Equal(value, same.Value(at));
            Assert.True(MathF.Abs(value - last) < 0.01f, $"a jump at {at}");
            (sum, greatest, last) = (sum + value, MathF.Max(greatest, MathF.Abs(value)), value);
        }

        // At whole coordinates the noise is exactly zero, so no tolerance is given.
        Assert.Equal(0, noise.Value(new(7, -3, 12)));
        Assert.InRange(sum / 40000, -0.15, 0.15);
        Assert.InRange(greatest, 0.3f, 1);
    }

    [Fact]
    public void A_normal_distribution_has_its_mean_and_variance()
    {
        var random = new NormalRandom(5);
        var again = new NormalRandom(5);
        var values = Enumerable.Range(0, 20000).Select(_ => random.Next(4)).ToList();
        Assert.All(values.Take(9), value => Assert.Equal(value, again.Next(4)));
        Assert.Equal(0, values.Average(), 0.05);
        // The argument 4 is the variance, not the deviation: the squares average 4, and about 68.3
        // % lie within one deviation of 2.
        Assert.Equal(4, values.Average(value => value * value), 0.15);
        Assert.Equal(0.683, values.Count(value => Math.Abs(value) < 2) / 20000.0, 0.01);
    }

    [Fact]
    public void Shuffles_are_fair_or_follow_the_weights()
    {
        RandomSource.Seed(1);
        var first = new int[3];
        var heavy = new int[3];
        for (var i = 0; i < 6000; i++)
        {
            List<int> list = [0, 1, 2];
            list.Shuffle();
            first[list[0]]++;
            Assert.Equal(3, list.Sum());

            list = [0, 1, 2];
            list.WeightedShuffle([1, 2, 3]);
            heavy[list[0]]++;
            Assert.Equal([0, 1, 2], list.Order());
        }

        Assert.All(first, count => Assert.InRange(count, 1850, 2150));
        // Weights 1, 2 and 3 share 6000 rounds as 1000, 2000 and 3000; rounding to 200 forgives a
        // miss of less than 100.
        Assert.Equal([1000.0, 2000, 3000], heavy.Select(count => Math.Round(count / 200.0) * 200));

        List<char> single = ['a', 'b', 'c'];
        single.WeightedShuffle([0, 0, 5]);
        Assert.Equal('c', single[0]);
    }

    [Fact]
    public void Texts_have_the_published_digest() =>
        Assert.Equal(("900150983cd24fb0d6963f7d28e17f72", Cryptography.MD5Hash("caf?")), (Cryptography.MD5Hash("abc"), Cryptography.MD5Hash("café")));
}
