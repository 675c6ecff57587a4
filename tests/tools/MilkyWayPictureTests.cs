using Xunit;

namespace Ostrel.Tests;

public sealed class MilkyWayPictureTests
{
    /// <summary>Galactic longitude and latitude in degrees: of a dark cloud, and of stars beside it that outshine it.</summary>
    [Theory]
    [InlineData("Coalsack", 302.5f, -0.5f, 299, -1.5f)]
    [InlineData("Pipe", 1, 5, 1, -3)]
    [InlineData("Great Rift in Ophiuchus", 22, 6, 27, -3)]
    [InlineData("Great Rift in Cygnus", 62, -0.5f, 72, 3)]
    [InlineData("Clouds of Taurus", 172, -15, 172, 0)]
    [InlineData("Carina outshines Vela", 265, 3, 287, -0.5f)]
    [InlineData("Cygnus outshines Cepheus", 103, -2.5f, 73, 3)]
    public void Dust_and_stars_stand_where_they_are(string what, float darkL, float darkB, float brightL, float brightB)
    {
        using var band = Texture.Decode(File.ReadAllBytes(Folders.Locate("Textures/MilkyWay/Band.png")!))!;
        var (dark, bright) = (Around(darkL, darkB), Around(brightL, brightB));
        Assert.True(bright > 1.1f * dark, $"{what}: {dark} {bright}");

        float Around(float l, float b)
        {
            var light = 0f;
            for (var i = 0; i < 25; i++)
                light += band.Sample(new((((180 - l + (0.2f * ((i % 5) - 2))) / 360) + 1) % 1, (b + 22.5f + (0.2f * ((i / 5) - 2))) / 45)).G;
            return light / 25;
        }
    }
}
