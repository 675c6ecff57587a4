using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public class SkyClickTests
{
    /// <summary>All stand on one line, in pixels of which two are a point.</summary>
    [Theory]
    [InlineData(0, "Moon")]
    [InlineData(-90, "Moon")] // Before a star.
    [InlineData(-104, "Moon")] // Beside that star, which nobody sees.
    [InlineData(130, "Sun")] // What the Moon leaves of it.
    [InlineData(-40, "station")] // Before the Moon.
    [InlineData(-50, "Moon")]
    [InlineData(-125, null)]
    [InlineData(511, "bright star")]
    [InlineData(516, "faint star")]
    [InlineData(604, "bright of two")] // In its glare stands the other one.
    [InlineData(609, "bright of two")]
    [InlineData(707, "bright dot")] // Too near to each other for the eye.
    [InlineData(718, "next dot")]
    [InlineData(1000, "cluster")] // Its star is 6 points away.
    [InlineData(1006, "star of the cluster")]
    [InlineData(1070, "cluster")] // Far from its middle, and from all stars.
    [InlineData(1040, "small nebula")] // The smaller of two.
    [InlineData(2000, "figure")]
    [InlineData(2012, "star of the figure")]
    [InlineData(2070, null)]
    public void A_click_means_what_one_sees(float at, string? meant)
    {
        var click = new SkyClick(new(at, 0), scale: 2);
        click.OfferDisc(Named("Moon"), new(0, 0), half: 100, depth: 1);
        click.OfferDisc(Named("Sun"), new(60, 0), half: 100, depth: 400);
        click.OfferFigure(Named("figure"), new(2000, 0), half: 500);
        click.OfferNebula(Named("cluster"), new(1000, 0), half: 100);
        click.OfferNebula(Named("small nebula"), new(1040, 0), half: 6);
        click.OfferLight(Named("station"), new(-40, 0), half: 4, depth: 0.1f);
        foreach (var (name, place, half) in ((string, float, float)[])[("hidden star", -90, 6), ("bright star", 500, 12), ("faint star", 522, 3),
            ("bright of two", 600, 10), ("lost one", 606, 5), ("faint dot", 705, 3), ("bright dot", 700, 4), ("next dot", 716, 3),
            ("star of the cluster", 1016, 4), ("star of the figure", 2024, 4)])
            click.OfferLight(Named(name), new(place, 0), half, float.PositiveInfinity);
        Assert.Equal(meant, click.Meant?.Name);

        static Star Named(string name) => new() { Name = name };
    }

    /// <summary>Below a brightness all stars are equally large.</summary>
    [Theory]
    [InlineData(2.5f, "bright")]
    [InlineData(3.5f, "faint")]
    public void Of_two_stars_in_one_spot_the_brighter_is_meant(float apart, string meant)
    {
        foreach (var isBrightFirst in (bool[])[true, false])
        {
            var click = new SkyClick(new(apart, 0), scale: 1);
            foreach (var isBright in (bool[])[isBrightFirst, !isBrightFirst])
                if (new Vector2(isBright ? 0 : apart, 0) is var place && click.Prefers(place, 1.5f, shine: isBright ? 0.9f : 0.4f))
                    click.Take(new Star { Name = isBright ? "bright" : "faint" }, place, 1.5f, isBright ? 0.9f : 0.4f);
            Assert.Equal(meant, click.Meant?.Name);
        }
    }

    [Fact]
    public void A_longer_reach_leaves_what_is_near_in_its_place()
    {
        var (near, far) = (new Star { Id = 1 }, new Star { Id = 2 });
        Assert.Null(Look(farther: 1, 60));
        Assert.Same(far, Look(farther: 10, 60));
        Assert.Same(near, Look(farther: 10, -11));

        SkyObject? Look(float farther, float at)
        {
            var click = new SkyClick(new(at, 0), scale: 1, farther);
            click.OfferLight(near, new(-20, 0), half: 2, depth: 1);
            click.OfferLight(far, new(100, 0), half: 2, depth: 1);
            return click.Meant;
        }
    }
}
