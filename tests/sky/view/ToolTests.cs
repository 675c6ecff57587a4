/*
 * Shows the finder, the ruler and the crosshairs over a shared sky and checks them by their
 * pixels, sizes, colours and texts. The constructor takes the sky from the fixture and turns it to
 * a fixed place, and Dispose hands it back. A test chooses a tool through the settings, steps
 * enough frames for it to appear, and then compares it with values worked out apart from the tool.
 */
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Finder, ruler and crosshairs on a winter evening over Greenwich.</summary>
public sealed class ToolTests : IClassFixture<SharedSky>, IDisposable
{
    private readonly RunningSky _sky;

    public ToolTests(SharedSky shared)
    {
        _sky = shared.Begin(2460688.347222, draw: true);
        // Captions and constellation figures could otherwise lie on the pixels that are sampled
        // for the rings.
        _sky.Settings.ObjectCaptions.Value = _sky.Settings.CardinalPoints.Value = false;
        _sky.Settings.ConstellationImageVisible.Value = _sky.Settings.ConstellationGraphVisible.Value = false;
        _sky.Look(150, 60);
    }

    public void Dispose() => _sky.End();

    /// <summary>
    /// Sizes on the screen go with one over the tangent of half the field. From 60 to 15 degrees
    /// that is tan 30 / tan 7.5, about 4.4, so 39 pixels become about 170 and 77 about 340.
    /// </summary>
    [Theory]
    [InlineData(60, new[] { 10, 39, 77 })]
    [InlineData(15, new[] { 42, 170, 340 })]
    public void The_finders_rings_keep_their_size_in_the_sky(float fov, int[] diameters)
    {
        _sky.Viewer.UniversalFieldOfView = fov;
        _sky.Settings.SelectedTool.Value = SelectedToolType.Telrad;
        _sky.Stage.Step(90);
        _sky.Save($"telrad-{fov}");
        var picture = _sky.Stage.Picture();
        foreach (var diameter in diameters)
        {
            Assert.True(IsRed(diameter / 2f), $"{diameter}");
            // Bounds the size from above: five pixels farther out there must be no red.
            Assert.False(IsRed((diameter / 2f) + 5), $"outside {diameter}");
        }

        // Straight down from the middle.
        bool IsRed(float radius)
        {
            // Three neighbouring rows allow for a pixel of rounding. Red must also outweigh blue
            // by 1.3, so that a white star doesn't pass for a ring.
            for (var i = -1; i <= 1; i++)
                if (picture.Sample(new(640.5f / 1280, (400 - radius + i) / 800)) is { R: > 0.4f } seen && seen.R > seen.B * 1.3f)
                    return true;
            return false;
        }
    }

    [Fact]
    public void The_ruler_reads_right_also_in_another_window_and_in_photos_that_are_redrawn()
    {
        _sky.Settings.SelectedTool.Value = SelectedToolType.Ruler;
        _sky.Stage.Step(90);
        _sky.Save("ruler");
        Check();
        _sky.Stage.Resize(500, 900);
        _sky.Stage.Step(90);
        _sky.Save("ruler-portrait");
        Check();

        void Check()
        {
            var ruler = SceneObject.FindAny<Ruler>()!;
            foreach (var photoIsTurned in (bool?[])[true, false, null])
            {
                // No frame is stepped after this change, so UpdateAll has to bring the ruler up to
                // date before it is read.
                _sky.Viewer.CustomLandscapeOrientation = photoIsTurned;
                ruler.UpdateAll();
                for (var i = 0; i < 3; i++)
                {
                    // Rings go by the shorter side: 100, 200 and 300 pixels in a window of 1280 by
                    // 800, but 62.5, 125 and 187.5 in one of 500 by 900.
                    Assert.Equal((i + 1) * 0.125 * Math.Min(SkyScreen.Width, SkyScreen.Height), ruler.Radius(i), 1);
                    // Tan belongs to half the height of the window. A ring of 200 pixels in a
                    // height of 800 reaches half way to the edge, so its angle is atan(0.5 * Tan).
                    var angle = double.RadiansToDegrees(Math.Atan(ruler.Radius(i) / (SkyScreen.Height / 2.0) * _sky.Viewer.Tan));
                    Assert.Equal(FormatUtils.DegreeToStringShort(angle, false, false), ruler.Radiuses[i].Text);
                }
            }
        }
    }

    /// <summary>Like the names: dark before the sky, light before the ground.</summary>
    [Theory]
    [InlineData(15, true)]
    [InlineData(-30, false)]
    public void By_day_the_tools_have_the_tone_of_the_names(float altitude, bool isDark)
    {
        // Julian days begin at noon, so a whole number is midday in Greenwich.
        _sky.Core.TimeProvider.Jd = 2460688;
        _sky.Look(150, altitude);
        _sky.Settings.SelectedTool.Value = SelectedToolType.Ruler;
        _sky.Settings.CenterCoordinates.Value = CenterCoordinatesType.AltAzm;
        _sky.Stage.Step(90);
        _sky.Save($"tools-by-day-{altitude}");
        var (crosshairs, ruler) = (SceneObject.FindAny<Crosshairs>()!, SceneObject.FindAny<Ruler>()!);
        Assert.All([crosshairs.Coordinates.Color, crosshairs.Lines[0].Color, ruler.Radiuses[0].Color], color => Assert.Equal(isDark, color.B < 0.3f));
    }

    [Fact]
    public void Crosshairs_read_the_place_of_Mars()
    {
        var mars = _sky.Planet(4);
        _sky.Viewer.LookAt(mars.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
        _sky.Settings.CenterCoordinates.Value = CenterCoordinatesType.RaDec;
        _sky.Stage.Step(90);
        _sky.Save("crosshairs");
        var text = SceneObject.FindAny<Crosshairs>()!.Coordinates;
        Assert.StartsWith("8h 00m ", text.Text);
        Assert.Contains("+24° 5", text.Text);
        _sky.Settings.CenterCoordinates.Value = CenterCoordinatesType.AltAzm;
        _sky.Settings.SelectedTool.Value = SelectedToolType.Ruler;
        _sky.Stage.Step(90);
        _sky.Save("crosshairs-ruler");
        // Only the first five characters count, so the finer digits may differ.
        Assert.Equal($"{FormatUtils.DegreeToString(mars.GetAzimuth(_sky.Time.Jd, _sky.Core.Navigator), true)}"[..5], text.Text[..5]);

        // Above the rings, and between them while the opened time machine is there.
        foreach (var (machine, from, to) in ((float, float, float)[])[(56, 310, 344), (120, 212, 280)])
        {
            _sky.Settings.TimeMachineOffset = machine;
            _sky.Stage.Step(2);
            // Counted from the middle of a window 800 pixels high, with 8 pixels to spare on both
            // sides. The outer rings have radii of 200 and 300, so 318 to 336 is above them and
            // 220 to 272 between them.
            Assert.InRange(text.ScreenMiddle.Y - 400, from + 8, to - 8);
        }

        // Nothing has moved meanwhile.
        _sky.Settings.CenterCoordinates.Value = CenterCoordinatesType.RaDec;
        _sky.Stage.Step(2);
        Assert.StartsWith("8h 00m ", text.Text);
    }
}
