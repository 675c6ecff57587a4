/*
 * Runs the whole sky and judges camera effects by the pixels of its pictures: the change from air
 * to bloom, light gathered over frames, slow machines, masks and freezing. A setting takes effect
 * only in the frames after it, so each change is followed by steps before a picture is taken.
 * Steps of zero seconds draw frames while the sky stands still, which makes two pictures
 * comparable.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class CameraEffectsTests
{
    /// <summary>From 20 degrees to 2 the light of the air gives way to bloom; no frame on the way is black.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Zooming_in_at_night_changes_over_without_a_dark_frame(bool air)
    {
        using var sky = new RunningSky(2460697.291666667, 640, 400, draw: true);
        sky.Settings.AtmosphereVisible.Value = air;
        sky.Stage.Step(5);
        var effects = sky.Viewer.CameraEffects!;
        sky.Selected = sky.Planet(5);
        sky.Viewer.LookAt(sky.Selected.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
        var seen = new HashSet<bool>();
        // Eleven views, from 20 degrees down to about 2.15, each with its own picture.
        for (var fov = 20f; fov > 2; fov *= 0.8f)
        {
            sky.Viewer.UniversalFieldOfView = fov;
            sky.Stage.Step(2);
            using var picture = sky.Stage.Picture();
            // The array also holds the alpha bytes. A value of 255 is left out because opaque
            // alpha alone would let a black frame pass.
            Assert.Contains(picture.Pixels().ToArray(), value => value is > 150 and < 255);
            seen.Add(effects.BloomAndToneMappingAreNeeded);
        }
        // Bloom must come on in both cases. Only with air must there also be views without it, so
        // the rest of the test is for that case.
        Assert.Contains(true, seen);
        if (!air)
            return;
        Assert.Contains(false, seen);
        sky.Viewer.UniversalFieldOfView = 60;
        sky.Stage.Step(3);
        // Back at a wide view the effects object is off and the star camera draws again.
        Assert.Equal((false, true), (effects.SceneObject.Active, sky.Viewer.StarCamera.Enabled));
    }

    /// <summary>Light that serves for some frames on the screen has the mark of the chosen object, which is hidden for a photo.</summary>
    [Fact]
    public void A_picture_has_only_the_light_of_what_it_shows()
    {
        using var sky = new RunningSky(2460697.291666667, 1280, 800, draw: true);
        sky.Settings.AtmosphereVisible.Value = false;
        sky.Selected = sky.Planet(5);
        sky.Viewer.LookAt(sky.Selected.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
        sky.Viewer.UniversalFieldOfView = 2;
        sky.Stage.Step(60);
        var (capture, mark) = (SceneObject.FindAny<SkyCapture>()!, SceneObject.FindAny<SelectionScript>()!);
        mark.SetMarkAlpha(0, applyImmediately: true);
        // Only one frame passes between hiding the mark and the first capture, so light kept from
        // earlier frames would still contain the mark.
        sky.Stage.Step(1, seconds: 0);
        using var first = capture.Capture(false, false, null).Sky!;
        // Eight more frames without time let such light fade. If the first capture had some of it,
        // the two would differ by more than 2 levels.
        sky.Stage.Step(8, seconds: 0);
        using var second = capture.Capture(false, false, null).Sky!;
        Assert.True(sky.Viewer.CameraEffects!.BloomAndToneMappingAreNeeded);
        Assert.InRange(first.Pixels().ToArray().Zip(second.Pixels().ToArray()).Max(pair => Math.Abs(pair.First - pair.Second)), 0, 2);
    }

    /// <summary>There the glow of the whole picture is left out: what is bright beside a planet stays as bright on it.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(6)]
    public void On_a_slow_machine_a_globe_keeps_its_colours(int planet)
    {
        using var sky = new RunningSky(2460697.291666667, 640, 400, draw: true);
        sky.Settings.AtmosphereVisible.Value = false;
        var body = sky.Planet(planet);
        sky.Selected = body;
        sky.Viewer.LookAt(body.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
        // The view is four times as wide as the planet, so the globe fills a good part of the
        // square that Bright measures.
        sky.Viewer.UniversalFieldOfView = (float)double.RadiansToDegrees(4 * body.AngularSize(sky.Time.Jd, sky.Core.Navigator));
        sky.Stage.Step(120);

        // The same view is measured at high and at low quality. The checks of the flag make sure
        // that bloom really was on for the first and off for the second.
        Device.DynamicQuality = 10;
        var fast = Bright();
        Assert.True(sky.Viewer.CameraEffects!.BloomAndToneMappingAreNeeded);
        Device.DynamicQuality = 0;
        var slow = Bright();
        Assert.False(sky.Viewer.CameraEffects.BloomAndToneMappingAreNeeded);
        Assert.InRange(slow, fast - 5, fast + 5);

        // Levels of the brightest tenth of the middle.
        double Bright()
        {
            sky.Stage.Step(2, seconds: 0);
            using var picture = sky.Stage.Picture();
            var levels = new List<int>();
            // A square of 80 by 80 pixels round the centre of 640 by 400: columns 280 to 359, rows
            // 160 to 239. Only the first of the four bytes of a pixel is read, and the brightest
            // 640 of 6400 values are averaged.
            for (var i = 0; i < 80 * 80; i++)
                levels.Add(picture.Pixels()[4 * (((160 + (i / 80)) * picture.Width) + 280 + (i % 80))]);
            return levels.OrderDescending().Take(levels.Count / 10).Average();
        }
    }

    /// <summary>A mask that hides the left half; then a frozen picture while the sky turns; at the end no target is left.</summary>
    [Fact]
    public void A_mask_hides_its_part_and_a_frozen_picture_stays()
    {
        using var sky = new RunningSky(2460697.2, 640, 400, draw: true);
        sky.Settings.AtmosphereVisible.Value = false;
        using var mask = new Texture(2, 1, PixelFormat.Rgba8) { Filter = Filter.Nearest, IsData = true };
        // One white and one black pixel: white hides, black shows. The Nearest filter keeps the
        // border between them sharp.
        byte[] halves = [255, 255, 255, 255, 0, 0, 0, 255];
        halves.CopyTo(mask.Pixels());
        mask.Upload();
        var before = RenderTarget.InUse;
        sky.Settings.SkyMask = mask;
        sky.Stage.Step(3);
        // The 40 columns round the border are left out of both counts.
        using (var picture = sky.Stage.Picture())
            Assert.Equal((0, true), (Lit(picture, 0, 300), Lit(picture, 340, 640) > 20));

        sky.Settings.SkyMask = null;
        sky.Viewer.CameraEffects!.FreezeNeeded = true;
        sky.Stage.Step(2);
        using var first = sky.Stage.Picture();
        // The camera turns while the picture is frozen, so two equal pictures show that the old
        // one is still on the screen.
        sky.Viewer.LookAt(new Vector3D(0, 1, 0.2));
        sky.Stage.Step(2);
        using var second = sky.Stage.Picture();
        Assert.True(first.Pixels().SequenceEqual(second.Pixels()));
        // Freezing is still on, but the kept picture has the old size. After the change there must
        // be stars again and not a black screen.
        sky.Stage.Resize(400, 640);
        sky.Stage.Step(10);
        using (var third = sky.Stage.Picture())
            Assert.True(Lit(third, 0, 400) > 20);
        // Remainders by 2 and by 3 run through all four combinations of freezing and mask within
        // six frames, so a target lost at any change would add up.
        for (var i = 0; i < 100; i++)
        {
            sky.Viewer.CameraEffects.FreezeNeeded = i % 2 == 0;
            sky.Settings.SkyMask = i % 3 == 0 ? mask : null;
            sky.Stage.Step();
        }
        sky.Settings.SkyMask = null;
        sky.Viewer.CameraEffects.FreezeNeeded = false;
        // No frame had run without air when the targets were counted, so air goes on again before
        // the comparison.
        sky.Settings.AtmosphereVisible.Value = true;
        sky.Stage.Step(2);
        Assert.Equal(before, RenderTarget.InUse);
    }

    /// <summary>
    /// Counts pixels whose first byte is above 40, over the full height, from column from up to but
    /// not including to.
    /// </summary>
    private static int Lit(Texture picture, int from, int to)
    {
        var count = 0;
        for (var y = 0; y < picture.Height; y++)
            for (var x = from; x < to; x++)
                count += picture.Pixels()[4 * ((y * picture.Width) + x)] > 40 ? 1 : 0;
        return count;
    }
}
