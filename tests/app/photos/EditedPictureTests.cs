using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.PhotoEditor;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What is drawn again looks as it did when the photo was taken.</summary>
public sealed class EditedPictureTests : PhotoEditorTest
{
    /// <summary>Around Orion more stars are bright than get a name at once: which of them have one depends on where the user looked before.</summary>
    [Fact]
    public void A_photo_keeps_its_names_when_the_window_is_another()
    {
        var orion = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Star, Betelgeuse)!.GetDirection(Viewer, Evening, Sky.Navigator);
        Viewer.UniversalFieldOfView = 60;
        Look(orion);
        Take();
        Stage.Resize(500, 900);
        Look(-orion);
        Look(orion);
        Open();
        var opened = Editor.Picture.RealTex!;
        Save("names-opened");
        Change(SettingsMode.Tools, Zenith, 0);
        Save("names-changed");
        Assert.InRange(Different(opened, Editor.Picture.RealTex!), 0, 100);

        void Look(Vector3D direction)
        {
            Viewer.LookAt(direction);
            Stage.Step(150);
        }
    }

    /// <summary>Those that just fit between others, too, when the window has larger letters than the photo.</summary>
    [Fact]
    public void A_photo_keeps_its_names_in_a_window_of_another_scale()
    {
        ServiceInitializer.Require<ISkySettings>().ConstellationGraphVisible.Value = false;
        Stage.Resize(1500, 560);
        Sky.LocationProvider.CurrentLocation = new(24, -19, 10, "UTC", Location.Type.User);
        Sky.TimeProvider.Jd = 2460258.6616;
        Viewer.UniversalFieldOfView = 60;
        Stage.Step();
        Viewer.LookAt(SkyUtils.RaDecToWorld(5.8628f, -4.294f));
        Stage.Step(150);
        Take();
        Viewer.LookAt(-Viewer.Forward);
        Stage.Step(150, 0.1);
        Stage.Resize(2560, 1600, 2);
        Stage.Step(30);
        Open();
        var opened = Editor.Picture.RealTex!;
        Save("scale-opened");
        Change(SettingsMode.Tools, Zenith, 0);
        Save("scale-changed");
        Assert.InRange(Different(opened, Editor.Picture.RealTex!), 0, 100);
    }

    /// <summary>The Moon covers two thirds of the Sun; when the photo is opened it is far away.</summary>
    [Fact]
    public void A_photo_of_the_crescent_Sun_shows_nothing_of_the_whole_one()
    {
        const double Eclipse = 2461265.25903;
        Sky.TimeProvider.Jd = Eclipse;
        Look(Eclipse);
        TakeByHand();
        Sky.TimeProvider.Jd = Eclipse + 3.8;
        Look(Eclipse + 3.8);
        Open();
        var opened = Editor.Picture.RealTex!;
        Save("crescent-opened");
        Change(SettingsMode.Tools, Zenith, 0);
        Save("crescent-changed");
        Assert.InRange(Different(opened, Editor.Picture.RealTex!), 0, 30);

        void Look(double jd)
        {
            Viewer.UniversalFieldOfView = 3;
            Stage.Step();
            Viewer.LookAt(Planet(0).GetDirection(Viewer, jd, Sky.Navigator));
            Stage.Step(150);
        }
    }

    /// <summary>Most of them are read from a catalogue of their own, which is given back in a wide field.</summary>
    [Fact]
    public void A_photo_through_a_telescope_has_all_its_stars_again()
    {
        Look(3);
        var stars = SceneObject.FindAny<DeepStarMesh>()!;
        Assert.True(Stage.StepUntil(() => !stars.IsAppearing));

        // They are found as they are drawn, and frames that only wait aren't.
        Stage.Step(60);
        Assert.True(stars.Stars.Length > 10);
        Take();
        Look(60);
        Stage.Step(250, 0.1);
        Open();
        var opened = Editor.Picture.RealTex!;
        Save("telescope-opened");
        Change(SettingsMode.Tools, Zenith, 0, frame: 1 / 60.0);
        Save("telescope-changed");
        Assert.InRange(Different(opened, Editor.Picture.RealTex!, least: 12), 0, 100);

        void Look(float field)
        {
            Viewer.UniversalFieldOfView = field;
            Viewer.LookAt(SkyUtils.RaDecToWorld(5.9f, 35));
            Stage.Step(30);
        }
    }

    /// <summary>Bright stars, each under another control.</summary>
    [Theory]
    [InlineData(0, -0.93)]
    [InlineData(-0.93, -0.93)]
    [InlineData(0.93, 0.9)]
    public void A_photo_has_the_names_that_the_controls_hide(double x, double y)
    {
        Viewer.UniversalFieldOfView = 60;
        Stage.Step();
        var (tan, forward) = (Viewer.Tan, Planet(4).GetDirection(Viewer, Evening, Sky.Navigator));
        Viewer.LookAt(forward);
        Stage.Step();
        Viewer.LookAt((Viewer.Rotation * new Vector3D(-x * tan * 1.6, -y * tan, 1)).Normalized);
        Stage.Step(150);
        Save($"names-hidden-{x}{y}");
        TakeByHand();
        Open();
        var opened = Editor.Picture.RealTex!;
        Save($"names-hidden-opened-{x}{y}");
        Change(SettingsMode.Tools, Zenith, 0);
        Save($"names-hidden-changed-{x}{y}");
        Assert.InRange(Different(opened, Editor.Picture.RealTex!), 0, 100);
    }

    [Fact]
    public void A_star_that_is_marked_in_a_photo_has_its_name_there_only()
    {
        Take();
        var names = SceneObject.FindAny<CaptionsScript>()!;
        var before = names.NamedStars();
        Assert.DoesNotContain(Wasat, before);
        Open();
        var star = Place(Wasat);
        Stage.Click(star.X, star.Y);
        Stage.Step(5);
        Settle();
        Assert.Equal((SkyObjectType.Star, Wasat), (Shown.Other.SelectedType, Shown.Other.SelectedId));
        Stage.Step(120);
        Assert.Equal(before, names.NamedStars());
    }

    /// <summary>By holding the button on the sky.</summary>
    private void TakeByHand()
    {
        Stage.Touch(1, new(500, 500));
        Assert.True(Stage.StepUntil(() => Store.GetPhotoIds().Count == 1, 60));
        Stage.Lift(1);
        Stage.Step(90);
    }
}
