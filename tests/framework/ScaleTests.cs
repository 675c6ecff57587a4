/*
 * Checks the scales by which Utils sizes controls, for given window sizes and pixel densities.
 * Each test opens a Stage of such a size; where rounded scales are compared, it sets
 * Utils.SupportedScales to _programScales and reads PixelScale at 0 for the small end and at 1 for
 * the big one.
 */
using Xunit;

namespace Ostrel.Tests;

public class ScaleTests
{
    private static readonly float[] _programScales = [1, 1.5f, 2, 2.5f, 3, 3.5f, 4];

    [Theory]
    [InlineData(1280, 800, 96, 1, 1, true)]
    [InlineData(1920, 1080, 96, 1, 1.5, true)]
    [InlineData(3840, 2160, 192, 2, 3, true)]
    [InlineData(2560, 1600, 192, 2, 2, true)]
    [InlineData(1600, 1000, 120, 1.25, 1.25, true)]
    [InlineData(1080, 2340, 384, 4, 4, false)]
    public void Controls_fit_a_laptop_as_well_as_a_large_screen(int width, int height, float dpi, float small, float big, bool isTablet)
    {
        // Stage takes the density as a multiple of 96 dpi: 192 gives 2, 120 gives 1.25.
        using var stage = new Stage(width, height, dpi / 96, draw: false);
        Utils.SupportedScales = _programScales;

        Assert.Equal((small, big, isTablet), (Utils.PixelScale(0), Utils.PixelScale(1), Device.IsTablet));
    }

    [Fact]
    public void A_small_square_window_halves_both_scales()
    {
        using var stage = new Stage(1000, 900, draw: false);

        // 900 / 768 is 1.172 and 3 * 96 / 132 is 2.182; a quarter of their sum is 0.838, and the
        // last division halves it to 0.419.
        Assert.Equal(0.25f * (900 / 768f + 3 * 96 / 132f) / 2, Utils.DeviceSmallScale, 1e-5f);
        // 23.8125 is the shorter side in centimetres: 900 / 96 * 2.54.
        Assert.Equal(96 * (0.375f + 0.024512308f * (23.8125f - 4.987f)) / 2.54f / 24 / 2, Utils.DeviceBigScale, 1e-5f);
    }

    [Theory]
    [InlineData(1600, 1000, 2, 1)]
    [InlineData(1280, 800, 1, 2)]
    [InlineData(1920, 1200, 1.5, 1)]
    public void The_sky_of_a_photo_has_the_sizes_of_its_window_on_any_screen(int width, int height, float takenOn, float shownOn)
    {
        using var stage = new Stage(width, height, takenOn, draw: false);
        Utils.SupportedScales = _programScales;
        var taken = Sizes();
        stage.Resize(1280, 800, shownOn);
        stage.Step(30);
        // The window is now 1280 by 800, yet inside this scope all four values must equal those of
        // the window the photo was taken in.
        using (SkyScreen.Use(width, height, taken.Big, takenOn))
            Assert.Equal(taken, Sizes());

        static (float Small, float Big, float Smaller, float Bigger) Sizes() =>
            (Utils.PixelScale(0), Utils.PixelScale(1), Utils.NotRoundedPixelScale(0), Utils.NotRoundedPixelScale(1));
    }

    [Fact]
    public void Listeners_of_a_new_window_size_read_the_new_scales()
    {
        using var stage = new Stage(1280, 800, draw: false);
        Utils.SupportedScales = _programScales;
        var seen = new List<float> { Utils.PixelScale(1) };
        Orientation.Instance!.OrientationChanged += () => seen.Add(Utils.PixelScale(1));

        for (var i = 1; i <= 10; i++)
        {
            stage.Resize(1280 + 64 * i, 800 + 28 * i);
            stage.Step();
        }
        stage.Step(30);

        // Ten resizes end at 1920 by 1080, whose big scale is 1.5. The list holds the scale read
        // at the start and one more, so the listener was called once and already read the new
        // value.
        Assert.Equal([1, 1.5f], seen);
    }
}
