/*
 * Measures the space a name takes against what else is drawn: texts of the tools, stars, the
 * ecliptic and other names. Each test sets up the view and settings first, then steps the stage
 * many frames so that names can find their place and fade in, and only then reads them. A name's
 * Room is a middle and half a size in pixels, counted from the middle of the picture, so screen
 * positions and pixel indices have to be shifted by half the picture before they can be compared
 * with it.
 */
using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Names have room between each other, and leave it to the rest of the sky.</summary>
public sealed class CaptionRoomTests(SharedSky shared) : NamedSkyTest(shared)
{
    [Theory]
    [InlineData(CenterCoordinatesType.AltAzm, SelectedToolType.Off)]
    [InlineData(CenterCoordinatesType.Off, SelectedToolType.Ruler)]
    public void Names_leave_free_what_the_tools_write(CenterCoordinatesType coordinates, SelectedToolType tool)
    {
        var star = Sky.Objects.SkyObject(SkyObjectType.Star, Sirius)!.GetDirection(Sky.Viewer, Evening, Sky.Core.Navigator);
        // The direction is turned into azimuth and altitude because Sky.Look takes these, and the
        // second look below changes the altitude alone.
        var (azimuth, altitude) = (SkyUtils.Azimuth(star, Sky.Core.Navigator.LookRotation(Evening)), SkyUtils.Altitude(star, Sky.Core.Navigator.Up(Evening)));
        (Sky.Settings.CenterCoordinates.Value, Sky.Settings.SelectedTool.Value) = (coordinates, tool);
        Sky.Look(azimuth, altitude);
        Sky.Stage.Step(60);
        var half = SkyScreen.Height / 2f;
        var text = tool == SelectedToolType.Ruler ? SceneObject.FindAny<Ruler>()!.Radiuses[1] : SceneObject.FindAny<Crosshairs>()!.Coordinates;
        // How far, in pixels, the tool's text stands above the star's name; negative if it stands
        // below. The text's position counts from the screen's corner, so half the height is taken
        // off first.
        var up = text.ScreenMiddle.Y - half - Name(SkyObjectType.Star, Sirius)!.Center.Y;
        // Tilts the view so that the star's name would land on the text. Pixels become an angle
        // through Tan, which belongs to half the height: with up equal to half, the view sinks by
        // atan(Tan). With a negative value it rises, and the star moves down.
        Sky.Look(azimuth, altitude - double.RadiansToDegrees(Math.Atan(up / half * Sky.Viewer.Tan)));
        Sky.Stage.Step(60);
        Sky.Save($"name-at-{coordinates}-{tool}");

        // Below the star the text stands in its way.
        var name = Name(SkyObjectType.Star, Sirius)!;
        var apart = Vector2.Abs(text.ScreenMiddle - new Vector2(SkyScreen.Width / 2f, half) - name.Room.Middle);
        var reach = (text.Size(inPoints: false) / 2) + name.Room.Half;
        Assert.Equal(1, name.BaseAlpha);
        // Two rectangles are apart as soon as one axis separates them: with half widths of 40 and
        // 30, a distance over 70 in X is enough, whatever Y is.
        Assert.True(apart.X > reach.X || apart.Y > reach.Y, $"{apart} within {reach}");
    }

    [Fact]
    public void The_name_of_a_constellation_makes_room_for_that_of_a_bright_star()
    {
        const int Procyon = 37279;
        var star = Sky.Objects.SkyObject(SkyObjectType.Star, Procyon)!;
        Sky.Viewer.LookAt(star.GetDirection(Sky.Viewer, Evening, Sky.Core.Navigator));
        Sky.Stage.Step(150);
        Assert.Equal(1, Name(SkyObjectType.Star, Procyon)?.BaseAlpha);
        // Making room must not mean going away: the constellation's name has to be fully shown
        // too, beside that of the star.
        Assert.Contains(Names(), name => name is { Text: "CANIS MINOR", BaseAlpha: 1 });
    }

    /// <summary>However near their constellation's name comes in a wide view.</summary>
    [Fact]
    public void The_brightest_stars_are_always_named()
    {
        var star = Sky.Objects.SkyObject(SkyObjectType.Star, Sirius)!;
        for (var i = 0; i < 150; i++)
        {
            Sky.Viewer.UniversalFieldOfView = 90;
            Sky.Viewer.LookAt(star.GetDirection(Sky.Viewer, Evening, Sky.Core.Navigator));
            Sky.Stage.Step();
        }
        Assert.Equal(1, Name(SkyObjectType.Star, Sirius)?.BaseAlpha);
    }

    [Fact]
    public void The_Moon_keeps_its_name_towards_a_corner_of_the_picture()
    {
        var moon = Sky.Objects.Moon!;
        var way = moon.GetDirection(Sky.Viewer, Evening, Sky.Core.Navigator);
        var (azimuth, altitude) = (SkyUtils.Azimuth(way, Sky.Core.Navigator.LookRotation(Evening)), SkyUtils.Altitude(way, Sky.Core.Navigator.Up(Evening)));
        var half = new Vector2(SkyScreen.Width, SkyScreen.Height) / 2;
        // Turns away by a quarter of a degree per frame until the Moon is further from the middle
        // than half the width. As the check inside keeps X below 0.95 of that half, Y must be at
        // least 0.31 of it, so the Moon ends towards a corner and not at a side.
        for (var (beside, place) = (0.0, Vector2.Zero); place.Length() < half.X + 5; beside += 0.25)
        {
            Sky.Look(azimuth + beside, altitude - 6);
            Sky.Stage.Step();
            place = (Vector2)Sky.OnScreen(moon);
            Assert.True(Math.Abs(place.X) < 0.95f * half.X && Math.Abs(place.Y) < 0.95f * half.Y, $"{place}");
        }
        Sky.Stage.Step(150);
        Assert.True(Name(moon.Type, moon.Id) is { BaseAlpha: 1 });
    }

    [Fact]
    public void The_ecliptic_leaves_the_names_free()
    {
        // 22 January 2027: the Moon, Jupiter and Regulus stand in a row.
        const double RowOfNames = 2461428.479;
        Sky.Core.TimeProvider.Jd = RowOfNames;
        // What twinkles or is drawn over the sky is switched off, so that the two pictures differ
        // by the ecliptic.
        Sky.Settings.StarTwinkling.Value = Sky.Settings.ConstellationImageVisible.Value = Sky.Settings.ConstellationGraphVisible.Value = false;
        Sky.Stage.Step();
        Sky.Viewer.LookAt(Sky.Planet(5).GetDirection(Sky.Viewer, RowOfNames, Sky.Core.Navigator));
        Sky.Stage.Step(150);
        using var with = Sky.Stage.Picture();
        Sky.Save("ecliptic-names");
        Sky.Settings.Ecliptic.Value = false;
        Sky.Stage.Step(60);
        using var without = Sky.Stage.Picture();
        var name = Name(SkyObjectType.Planet, 5)!;
        Assert.Equal(0, Different(name.Room.Middle, name.Room.Half));
        // The whole picture must differ somewhere, or the zero above would prove nothing; the
        // upper limit shows that little else has changed. One pixel less on each side keeps the
        // indices inside the picture.
        Assert.InRange(Different(default, new((with.Width / 2) - 1, (with.Height / 2) - 1)), 500, 20000);

        int Different(Vector2 middle, Vector2 half)
        {
            var count = 0;
            for (var y = (int)(middle.Y - half.Y); y <= middle.Y + half.Y; y++)
                for (var x = (int)(middle.X - half.X); x <= middle.X + half.X; x++)
                {
                    // Four values belong to each pixel, and the first is compared. In a picture of
                    // 1280 by 800 the place (0, 0) begins at (400 * 1280 + 640) * 4 = 2050560.
                    var at = ((((with.Height / 2) + y) * with.Width) + (with.Width / 2) + x) * 4;
                    if (Math.Abs(with.Pixels()[at] - without.Pixels()[at]) > 12)
                        count++;
                }
            return count;
        }
    }

    [Fact]
    public void Names_of_constellations_keep_off_the_stars()
    {
        Sky.Viewer.UniversalFieldOfView = 60;
        var stars = Sky.Objects.SkyObjects<Star>(SkyObjectType.Star).Where(star => star.Magnitude < 4).ToList();
        var crossed = new List<string>();
        for (var azimuth = 0; azimuth < 360; azimuth += 45)
        {
            Sky.Look(azimuth, 40);
            Sky.Stage.Step(75);
            foreach (var name in Names().Where(name => name.CaptionedObject is Constellation))
            {
                var (middle, half) = name.Room;
                // Crossings are gathered over all eight views and checked at the end, so a failure
                // lists each name with the stars in it.
                crossed.AddRange(stars.Where(star => Sky.OnScreen(star) is { Z: > 0 } place
                    && Math.Abs(place.X - middle.X) < half.X && Math.Abs(place.Y - middle.Y) < half.Y).Select(star => $"{name.Text}: {star.Name} {star.Id}"));
            }
        }
        Assert.Empty(crossed);
    }

    [Fact]
    public void Names_never_meet_wherever_one_looks()
    {
        Sky.Settings.LimitMagnitude.Value = 8;
        foreach (var (azimuth, altitude, fov) in ((double, double, float)[])[(150, 60, 100), (180, 45, 60), (120, 60, 30), (250, 10, 60)])
        {
            Sky.Look(azimuth, altitude);
            Sky.Viewer.UniversalFieldOfView = fov;
            Sky.Stage.Step(150);
            Sky.Save($"names-{azimuth}-{fov}");
            var names = Names();
            // With fewer than two names the loops below would compare nothing and pass.
            Assert.InRange(names.Count, 3, 60);
            for (var i = 0; i < names.Count; i++)
                for (var j = i + 1; j < names.Count; j++)
                    Assert.False(Area(names[i]) is var a && Area(names[j]) is var b
                        && Math.Abs(a.X - b.X) < (a.Width + b.Width) / 2 && Math.Abs(a.Y - b.Y) < (a.Height + b.Height) / 2,
                        $"{names[i].Text} and {names[j].Text} at {azimuth}");
        }

        // X and Y hold the middle here, not a corner, which is why the check halves the sums of
        // the sizes: widths of 100 and 60 meet in X when the middles are less than 80 apart.
        static Rect Area(SkyObjectCaption name) => new(name.Center.X, name.Center.Y, name.TotalDesignSize.X, name.TotalDesignSize.Y);
    }
}
