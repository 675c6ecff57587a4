using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>How names look, and that they can be tapped.</summary>
public sealed class CaptionLookTests(SharedSky shared) : NamedSkyTest(shared)
{
    /// <summary>Black and white letters, whichever stand out; measured in the picture.</summary>
    [Fact]
    public void Names_stand_out_from_the_daylight()
    {
        // Noon in December, with a yellow sky round the Sun and a deep blue one opposite.
        Sky.Core.TimeProvider.Jd = 2461399.96;
        Sky.Settings.Ecliptic.Value = Sky.Settings.ConstellationImageVisible.Value = Sky.Settings.ConstellationGraphVisible.Value = false;
        Sky.Selected = Sky.Planet(2);
        var count = 0;

        // The second view reaches from the glow to the deep blue, where one tone for all names is a compromise.
        foreach (var (azimuth, altitude, least) in ((double, double, double)[])[(180, 15, 4.5), (230, 30, 3), (0, 50, 4.5)])
        {
            Sky.Look(azimuth, altitude);
            Sky.Stage.Step(150);
            Sky.Save($"day-names-{azimuth}");
            using var picture = Sky.Stage.Picture();
            foreach (var name in Names().Where(name => name is { BaseAlpha: 1, ScreenPosAlphaMultiplier: 1 }))
            {
                var (contrast, text) = (Contrast(picture, name), name.Text);
                Assert.True(contrast >= least, $"{text} at {azimuth}: {contrast:0.0}");
                count++;
            }
        }
        Assert.InRange(count, 6, 100);
    }

    [Fact]
    public void The_chosen_name_is_larger_has_an_icon_and_stays_when_names_are_off()
    {
        var rigel = Sky.Objects.SkyObject(SkyObjectType.Star, Rigel)!;
        Sky.Stage.Step(120);
        Sky.Selected = rigel;
        Sky.Stage.Step(120);
        Sky.Save("chosen-name");
        var name = Name(SkyObjectType.Star, Rigel)!;
        Assert.Equal(1.2f, name.SceneObject.LocalScale.X, 3);
        Assert.True(name.Icon.IsRunning && name.Icon.FrontSide.IsRunning);
        Sky.Stage.Step(80);
        Sky.Save("chosen-name-turned");
        Assert.True(name.Icon.BackSide.IsRunning);

        Sky.Settings.ObjectCaptions.Value = false;
        Sky.Stage.Step(100);
        Assert.Equal([name], Names());
        Sky.Selected = null;
        Sky.Stage.Step(100);
        Assert.Empty(Names());
    }

    [Fact]
    public void A_name_can_be_tapped_also_when_it_leans()
    {
        var rigel = Sky.Objects.SkyObject(SkyObjectType.Star, Rigel)!;
        Sky.Viewer.CustomZAngleForCaptions = 30;
        Sky.Stage.Step(120);
        Sky.Save("leaning");
        var name = Name(SkyObjectType.Star, Rigel)!;
        var middle = new Vector2(name.Center.X + 640, name.Center.Y + 400);
        var (sin, cos) = MathF.SinCos(MathF.PI / 6);
        var along = new Vector2(cos, -sin) * ((name.TotalDesignSize.X / 2) - 2);
        Assert.Same(rigel, Captions.CaptionClick(middle.X + along.X, middle.Y + along.Y));
        Assert.Same(rigel, Captions.CaptionClick(middle.X - along.X, middle.Y - along.Y));
        Assert.Null(Captions.CaptionClick(middle.X + along.X, middle.Y - along.Y));
    }

    /// <summary>From the last minutes of the day to a dusk that is deep blue above and glows below, in half a second. Before the ground they are
    /// light.</summary>
    [Fact]
    public void Names_over_the_horizon_turn_from_dark_to_light_together()
    {
        // Before the first stars only figures that are drawn have their names.
        Sky.Settings.ConstellationVisible.Value = ConstellationVisibility.All;
        var letters = SceneObject.FindAny("/WorldSides/SW")!.Get<UsualText>()!;
        foreach (var (jd, isDark) in ((double, bool)[])[(2461399.15972, true), (2461399.19097, false)])
        {
            Sky.Core.TimeProvider.Jd = jd;
            Sky.Viewer.UniversalFieldOfView = 90;
            Sky.Look(225, 15);
            Sky.Stage.Step(isDark ? 120 : 30);
            Assert.InRange(Names().Count, 5, 100);

            // The horizon lies 15 degrees below the middle.
            var horizon = -Math.Tan(double.DegreesToRadians(15)) / Sky.Viewer.Tan * 400;
            Assert.All(Names(), name => Assert.Equal(isDark && name.Center.Y > horizon, Strongest(name.Color) < 0.2f));
            Assert.Contains(Names(), name => name.Center.Y < horizon);
            Assert.InRange(Strongest(letters.Material!.Color("_Color")), 0.5f, 1);
        }

        static float Strongest(Color color) => Math.Max(color.R, Math.Max(color.G, color.B));
    }

    /// <summary>Names that are made in the last frame of a dusk are blue in the night after it, also in a photo that is drawn at once.</summary>
    [Fact]
    public void No_name_keeps_the_colour_of_another_sky()
    {
        Sky.Stage.Step(60);
        var (night, colors) = (SkyObjectCaption.Tone, Names().ConvertAll(static name => name.Color));
        Assert.NotEmpty(colors);
        SkyObjectCaption.Tone = (0, 1);
        Captions.UpdateColors();
        SkyObjectCaption.Tone = night;
        Sky.Stage.Step();
        Assert.Equal(colors, Names().ConvertAll(static name => name.Color));
    }

    /// <summary>Of the letters against the sky beside them: the strongest pixels in the name's box, and the middle one of its edge.</summary>
    private static double Contrast(Texture picture, SkyObjectCaption name)
    {
        var ((middle, half), sky, inside) = (name.Room, new List<double>(), new List<double>());
        for (var y = -(int)half.Y - 3; y <= half.Y + 3; y++)
            for (var x = -(int)half.X - 3; x <= half.X + 3; x++)
            {
                var (column, row) = ((picture.Width / 2) + (int)middle.X + x, (picture.Height / 2) + (int)middle.Y + y);
                var pixel = picture.Pixels()[(((row * picture.Width) + column) * 4)..];
                (Math.Abs(y) > half.Y ? sky : inside).Add((0.2126 * Light(pixel[0])) + (0.7152 * Light(pixel[1])) + (0.0722 * Light(pixel[2])));
            }
        sky.Sort();
        inside.Sort();
        var behind = sky[sky.Count / 2] + 0.05;
        return Math.Max((inside[^20] + 0.05) / behind, behind / (inside[20] + 0.05));

        static double Light(byte value) => value <= 10 ? value / 255.0 / 12.92 : Math.Pow(((value / 255.0) + 0.055) / 1.055, 2.4);
    }
}
