/*
 * Checks numeric rules for drawing stars against worked values: size on the screen, dimming by
 * dusk and by the Moon, and when a patch of light comes out. Most cases call a static function of
 * StarSize or StarDimming and compare the result within a tolerance. The star trails and the star
 * index keep state, so their tests depend on the order of calls. The index tests build their input
 * in memory with the File helper at the end.
 */
using System.Buffers.Binary;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public class StarRulesTests
{
    /// <summary>
    /// A radius of 5 gives 5 * 1.5 = 7.5 at magnitude 4 and nothing at 12, which is the limit
    /// itself. The result is not the bare product, though: 16 * 1.5 would be 24 where 20.625 is
    /// expected, and a radius of 1 already gives 0 at magnitude 7.
    /// </summary>
    [Theory]
    [InlineData(5, 4, 7.5)]
    [InlineData(16, 1, 20.625)]
    [InlineData(1, 7, 0)]
    [InlineData(5, 12, 0)]
    public void A_star_has_its_size_on_the_screen(float meshRadius, float magnitude, float pixels)
    {
        using var stage = new Stage(draw: false);
        Assert.Equal(pixels, StarSize.OnScreen(meshRadius, magnitude, limitMagnitude: 12, power: 2, scale: 1.5f), 0.001f);
    }

    /// <summary>Overhead in a clear and dark place.</summary>
    [Theory]
    [InlineData(-3, 0, -2)]
    [InlineData(-5, 0, 0)]
    [InlineData(-6, 0, 1)]
    [InlineData(-7.5, 0, 2.3)]
    [InlineData(-10, 0, 4.1)]
    [InlineData(-16, 0, 6.4)]
    [InlineData(40, 1, 2.8)]
    public void Dusk_leaves_the_bright_stars(float sunAltitude, float totality, float faintest) =>
        Assert.Equal(faintest, StarDimming.Faintest(sunAltitude, totality), 0.001f);

    /// <summary>What stars lose, and the Milky Way's rest: with a full, a half and a low full Moon, one that is down, and one in the Earth's shadow.</summary>
    [Theory]
    [InlineData(-12.7, 30, 1, 0.16)]
    [InlineData(-10.1, 30, 0.24, 0.64)]
    [InlineData(-12.7, 3, 0.45, 0.43)]
    [InlineData(-12.7, -2, 0, 1)]
    [InlineData(-2.7, 30, 0, 1)]
    public void Moonlight_takes_faint_light(double magnitude, double altitude, double lost, double bandLeft)
    {
        // ByMoon takes the sine of the altitude, so 30 degrees goes in as 0.5 and a Moon that is
        // down as a negative number. BandLeft then gets this result and not the expected column,
        // so an error in the first carries into the second.
        var byMoon = StarDimming.ByMoon((float)magnitude, (float)Math.Sin(double.DegreesToRadians(altitude)));
        Assert.Equal(lost, byMoon, 0.02);
        Assert.Equal(bandLeft, StarDimming.BandLeft(byMoon), 0.03);
    }

    /// <summary>
    /// Both Magellanic Clouds and the Andromeda Galaxy come out with the Milky Way, some six degrees of the Sun after the first stars; M 13 like a star;
    /// the Pleiades and the Hyades with their own stars.
    /// </summary>
    [Theory]
    [InlineData(0.29f, 646, 550, DeepSpaceType.Galaxy, 5.8f)]
    [InlineData(2.3f, 300, 180, DeepSpaceType.Galaxy, 5.8f)]
    [InlineData(3.44f, 178, 70, DeepSpaceType.Galaxy, 5.5f)]
    [InlineData(5.8f, 20, 20, DeepSpaceType.GlobularStarCluster, 6)]
    [InlineData(1.2f, 150, 150, DeepSpaceType.OpenStarCluster, 3.8f)]
    [InlineData(0.5f, 330, 330, DeepSpaceType.OpenStarCluster, 3.1f)]
    public void A_patch_of_light_comes_out_by_its_surface(float magnitude, double major, double minor, DeepSpaceType type, float star) =>
        Assert.Equal(star, StarDimming.AsStar(new DeepSpaceObject
        {
            Magnitude = magnitude,
            MajorSize = major,
            MinorSize = minor,
            DeepSpaceType = type
        }), 0.15f);

    [Fact]
    public void Trails_grow_slowly_and_go_when_they_have_faded()
    {
        using var stage = new Stage(draw: false);
        var trails = new SceneObject("trails").Add<StarTrails>();
        // The setter does not store what it gets. It moves a little towards it with each
        // assignment and keeps the angle negative: 10 gives -0.2, and 10 again adds only 0.19.
        trails.TailAngle = 10;
        Assert.Equal(-0.2f, trails.TailAngle, 1e-6f);
        trails.TailAngle = 10;
        Assert.Equal(-0.39f, trails.TailAngle, 1e-6f);
        // No frame runs in between, so the assignments alone bring the angle back. It must end at
        // exactly 0, not close to it, and the last of the fading also switches the object off.
        for (var i = 0; i < 300; i++)
            trails.TailAngle = 0;
        Assert.Equal((0f, false), (trails.TailAngle, trails.SceneObject.Active));
    }

    [Fact]
    public void The_index_leads_from_star_to_place_and_back()
    {
        // The numbers are two groups, their counts 3 and 1, then the ids in turn. Star 20 is the
        // first of group 1, and as groups lie 16384 slots apart its slot is 1 * 16384 + 0. A place
        // behind the last star of a group gives 0, a group that does not exist gives -1.
        var index = StarIndex.Read(File(2, 3, 1, 10, 11, 12, 20));
        Assert.True(index.TryGetSlot(20, out var slot));
        Assert.Equal((16384, 20, 0, -1), (slot, index.Id(1, 0), index.Id(1, 1), index.Id(2, 0)));
        index.Grow(3);
        Assert.Equal((12, -1), (index.Id(0, 2), index.Id(2, 0)));
    }

    /// <summary>
    /// Counts that promise four ids where two follow, a count one above the 16384 slots of a group,
    /// a negative count, and a huge number of groups with nothing behind it. Throws wants this very
    /// exception type, so running out of memory or past the end of the array would fail the test.
    /// </summary>
    [Theory]
    [InlineData(2, 3, 1, 10, 11)]
    [InlineData(1, 16385, 10)]
    [InlineData(1, -1)]
    [InlineData(2000000000)]
    public void A_damaged_index_is_refused(params int[] numbers) => Assert.Throws<InvalidDataException>(() => StarIndex.Read(File(numbers)));

    /// <summary>
    /// Writes the numbers as an index file holds them, four bytes each and little-endian on any
    /// machine. Inside this class the name hides System.IO.File.
    /// </summary>
    private static byte[] File(params int[] numbers)
    {
        var file = new byte[numbers.Length * sizeof(int)];
        for (var i = 0; i < numbers.Length; i++)
            BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(i * sizeof(int)), numbers[i]);
        return file;
    }
}
