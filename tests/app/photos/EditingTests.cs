using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.NoctovaPro.PhotoEditor;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Changes come, go and are kept.</summary>
public sealed class EditingTests : PhotoEditorTest
{
    private const double Later = 2461600.9;

    // Their places among the settings.
    private const int Grid = 4;
    private const int RedLight = 4;
    private const int Finder = 6;

    // Of a pixel's channels.
    private const int Green = 1;

    [Fact]
    public void From_the_first_change_to_the_painted_roof()
    {
        ChangesComeAndGo();
        StarsPassBehindWhatIsPainted();
    }

    /// <summary>Only "Cancel" gives changes up. By day the photo of a night is drawn as it was.</summary>
    [Fact]
    public void Who_follows_a_reminder_keeps_the_photo_that_he_is_changing()
    {
        var id = Take();
        Sky.TimeProvider.Jd = Evening + 0.7;
        Stage.Step(60);
        Open();
        Save("day-opened");
        var opened = Editor.Picture.RealTex!;
        Change(SettingsMode.Tools, Zenith, 0);
        Save("day-changed");
        Assert.InRange(Different(opened, Editor.Picture.RealTex!), 0, 100);
        Change(SettingsMode.Tools, Grid, 1);
        ServiceInitializer.Require<INotificationProvider>().SelectNotification(new("Mars", new(Later, new Location(), AstronomyTimeZoneInfo.Utc), Planet(4),
            NotificationType.Object_Rise));
        Assert.True(Stage.StepUntil(() => Navigation is { OpenedStack.Count: 1, IsTransitInProgress: false }));
        Assert.True(Stage.StepUntil(() => Store.LoadMetadata<ToolsMetadata>(id).GridVisible == GridVisibility.Equatorial));

        // A disk that refuses the change is told of where the user is by then.
        Open();
        Change(SettingsMode.Tools, Grid, 0);
        var inTheWay = Path.Combine(DataHelper.RootFolderPath, "changed_" + id);
        File.WriteAllText(inTheWay, "");
        ServiceInitializer.Require<INotificationProvider>().SelectNotification(new("Mars", new(Later, new Location(), AstronomyTimeZoneInfo.Utc), Planet(4),
            NotificationType.Object_Rise));
        Assert.True(Stage.StepUntil(() => Navigation is { OpenedStack.Count: 1, IsTransitInProgress: false }));
        Assert.True(Stage.StepUntil(() => SceneObject.FindAny<InfoNotice>()?.Message == Localization.Localize("PHOTO_NOT_STORED")));
        File.Delete(inTheWay);

        // The notice lies over the settings for a while.
        Assert.True(Stage.StepUntil(static () => SceneObject.FindAny<InfoNotice>() == null));

        // So does who closes the window.
        Open();
        Change(SettingsMode.Tools, Grid, 0);
        FrameHooks.Tell(Hooks.Quit);
        Assert.Equal(GridVisibility.Off, Store.LoadMetadata<ToolsMetadata>(id).GridVisible);
    }

    /// <summary>The last change takes a moment to be drawn. Whoever is sure by then needn't click again, also when the window closes.</summary>
    [Fact]
    public void Cancel_and_Done_also_count_while_the_sky_is_drawn()
    {
        var id = Take();
        Open();
        Change(SettingsMode.Tools, Grid, 1);
        Leave(Editor.Buttons.Back, () =>
        {
            // It asks first, and who goes on editing has lost nothing.
            Press(Key.Escape);
            Assert.True(Editor is { SceneObject.Active: true, Buttons.Save.Enabled: true });
            Click(Editor.Buttons.Back);
            Press(Key.Return);
        });
        Assert.Equal(GridVisibility.Off, Store.LoadMetadata<ToolsMetadata>(id).GridVisible);
        Edit();
        Change(SettingsMode.Tools, Grid, 1);
        Leave(Editor.Buttons.Save, static () => { });
        Assert.Equal(GridVisibility.Azimuth, Store.LoadMetadata<ToolsMetadata>(id).GridVisible);

        void Press(Key key)
        {
            Assert.True(Stage.StepUntil(() => !Editor.ProcessingAnimation));
            Stage.Step(30);
            Stage.Press(key);
            Stage.Step(30);
        }

        void Leave(Control button, Action meanwhile)
        {
            Click(Editor.Settings.Choices.Elements["2"]);
            Assert.True(Editor.ProcessingAnimation);
            Click(button);
            meanwhile();
            Assert.True(Stage.StepUntil(() => !Editor.SceneObject.Active));
        }
    }

    /// <summary>Until the last change has its picture the sky is the photo's. Whoever follows a reminder or closes the window by then loses nothing.</summary>
    [Fact]
    public void What_was_done_last_in_a_photo_is_kept()
    {
        using var meadow = new Texture(1280, 800, PixelFormat.Rgb8);
        var id = Take(meadow);
        var sydney = new Location(-33.87, 151.21, 20, "Australia/Sydney", Location.Type.User);
        Sky.LocationProvider.CurrentLocation = sydney;
        Stage.Step(30);
        Open();
        Change(SettingsMode.Tools, Grid, 1);
        Click(Editor.Settings.Choices.Elements["2"]);
        Assert.True(Editor.ProcessingAnimation);
        ServiceInitializer.Require<INotificationProvider>().SelectNotification(new("Mars", new(Later, sydney, AstronomyTimeZoneInfo.Utc), Planet(4),
            NotificationType.Object_Rise));
        Assert.True(Stage.StepUntil(() => Navigation is { OpenedStack.Count: 1, IsTransitInProgress: false }));
        Assert.True(Stage.StepUntil(() => Store.LoadMetadata<ToolsMetadata>(id).GridVisible == GridVisibility.Azimuth));
        Assert.Equal(sydney.Latitude, Sky.LocationProvider.CurrentLocation.Latitude);
        Assert.False(ServiceInitializer.Instance<IInfoNoticeController>()!.IsShowing);

        // A hand that is still painting when the program is told to end.
        Open();
        Click(Editor.Settings.Tiles[(int)SettingsMode.AR - 1]);
        Click(Editor.Settings.List.GetItem(0, 1)!);
        Settle();
        var (painter, middle) = (Editor.Painter, Editor.Picture.ScreenMiddle);
        painter.OnBegin(middle);
        painter.OnMove(middle + new Vector2(100, 0), new(100, 0));
        Assert.True(Stage.StepUntil(() => Engine.IsFinished));
        FrameHooks.Tell(Hooks.Quit);
        using var mask = Texture.Decode(File.ReadAllBytes(DataHelper.ImagePath(id, TextureType.SkyMask)))!;
        Assert.Equal(1, mask.Sample(new(0.5f)).R);
    }

    private void ChangesComeAndGo()
    {
        var folder = DataHelper.PhotoFolderPath(Take());
        Stage.Resize(500, 900);
        Sky.LocationProvider.CurrentLocation = new(-33.87, 151.21, 20, "Australia/Sydney", Location.Type.User);
        Sky.TimeProvider.Jd = Later;
        Stage.Step(30);
        Viewer.LookAt(Planet(31).GetDirection(Viewer, Later, Sky.Navigator));
        Viewer.UniversalFieldOfView = 5;
        Stage.Step(60);
        var (sydney, files) = (Text(MetadataConstructor.CreateMetadata()), Files(folder));
        Open();
        Save("editor-narrow");
        var editor = Editor;
        Assert.Equal((false, false), (editor.Buttons.Save.Enabled, editor.Buttons.Undo.Enabled));

        // Each closed group says at once why it is closed, and that goes with the editor.
        var notices = ServiceInitializer.Instance<IInfoNoticeController>()!;
        foreach (var (mode, why) in new[] { (SettingsMode.AR, "This photo has no camera picture"), (SettingsMode.Timelapse, "Click the Sun, the Moon") })
        {
            Click(editor.Settings.Tiles[(int)mode - 1]);
            Stage.Step(10);
            Assert.StartsWith(why, SceneObject.FindAny<InfoNotice>()!.Message, StringComparison.Ordinal);
        }

        Click(editor.Buttons.Back);
        Assert.True(Stage.StepUntil(() => !editor.SceneObject.Active));
        Assert.False(notices.IsShowing);
        Edit();

        // What isn't in view changes nothing: each star and name is drawn again where it was.
        var opened = editor.Picture.RealTex!;
        Click(editor.Settings.Tiles[(int)SettingsMode.Tools - 1]);
        Assert.False(editor.Settings.Apply.Enabled);
        Change(SettingsMode.Tools, Zenith, 0);
        Assert.True(editor.Settings.Apply.Enabled);
        Save("editor-again");
        Assert.InRange(Different(opened, editor.Picture.RealTex!), 0, 100);
        Change(SettingsMode.Tools, Grid, 1);
        Save("editor-grid-narrow");
        Assert.InRange(Different(opened, editor.Picture.RealTex!), 1000, int.MaxValue);
        Assert.Equal(sydney, Text(MetadataConstructor.CreateMetadata()));

        // While the sky is drawn nothing else begins, not even the way back. After it, Escape takes back the group's changes.
        Click(editor.Settings.Choices.Elements["2"]);
        Assert.True(editor.ProcessingAnimation);
        Stage.Press(Key.Escape);
        Stage.Step(2);
        Click(editor.Buttons.Undo);
        Settle();
        Assert.Equal((SettingsMode.Tools, GridVisibility.Azimuth), (editor.Settings.CurrentMode, Shown.Tools.GridVisible));
        Stage.Press(Key.Escape);
        Stage.Step(2);
        Settle();
        Assert.Equal((SettingsMode.Categories, GridVisibility.Off), (editor.Settings.CurrentMode, Shown.Tools.GridVisible));

        // A clicked star is marked, and isn't any more after the next click.
        Stage.Resize(1280, 800);
        Stage.Step(30);
        sydney = Text(MetadataConstructor.CreateMetadata());
        var castor = Place(Castor);
        for (var time = 0; time < 2; time++)
        {
            Stage.Click(castor.X, castor.Y);
            Stage.Step(5);
            Settle();
            Save("editor-castor" + time);
            Assert.Equal(time == 0 ? (SkyObjectType.Star, Castor) : default, (Shown.Other.SelectedType, Shown.Other.SelectedId));
        }

        // By keys to the beginning: the photo is as it was, and so is the disk.
        for (var time = 0; time < 2; time++)
        {
            Stage.Hold(Key.LeftControl);
            Stage.Press(Key.Z);
            Stage.Step(5);
            Stage.Release(Key.LeftControl);
            Stage.Step(2);
            Settle();
        }

        Assert.Equal((false, false, true), (editor.Buttons.Save.Enabled, editor.Buttons.Undo.Enabled, editor.Buttons.Redo.Enabled));
        Assert.Equal(files, Files(folder));

        // Right after another sky was drawn all names are there, too.
        Change(SettingsMode.Tools, Zenith, 0);
        Assert.InRange(Different(opened, editor.Picture.RealTex!), 0, 100);

        // A planet has ways to draw.
        Click(editor.Settings.Tiles[(int)SettingsMode.Timelapse - 1]);
        Assert.Equal(SettingsMode.Tools, editor.Settings.CurrentMode);
        var mars = editor.Picture.ScreenMiddle;
        Stage.Click(mars.X, mars.Y);
        Stage.Step(5);
        Settle();
        Change(SettingsMode.Timelapse, 0, 3);
        Save("editor-curve");
        Assert.Equal((true, SkyCurveType.DayPass), (Shown.Timelapse.HasCurve, Shown.Timelapse.CurveType));
        Assert.Equal(["Month"], Closed());

        // Through a telescope there is no room for finder circles, so the photo has none.
        Change(SettingsMode.Tools, Finder, 0);
        Assert.Empty(Closed());
        var near = Shown;
        (near.General.Scale, near.Tools.SelectedTool) = (1000, SelectedToolType.Telrad);
        editor.Settings.Refresh(near);
        Assert.Equal(("0", "Finder circles"), (editor.Settings.Choices.Selected, Assert.Single(Closed())));
        editor.Settings.Refresh(Shown);
        Change(SettingsMode.Sky, RedLight, 1);
        Save("editor-red");
        Click(editor.Settings.Apply);
        Click(editor.Buttons.Save);
        Assert.True(Stage.StepUntil(() => !editor.SceneObject.Active));
        Assert.True(Store.LoadMetadata<SkyMetadata>(Path.GetFileName(folder)).NightMode);
        var changed = Files(folder).Except(files).Select(file => file.Name).ToList();
        Assert.Equal((true, false, false), (changed.Contains("image.png"), changed.Contains("general.json"), changed.Contains("visible_objects.json")));
        Assert.Equal(sydney, Text(MetadataConstructor.CreateMetadata()));
        Save("editor-done");

        // Under the real clock, too, the sky comes back with what was chosen in it.
        var (clock, selection) = (Sky.TimeProvider, ServiceInitializer.Instance<ISelector>()!.Selection!);
        (clock.Now, selection.SelectedObject) = (true, Planet(4));
        // Whoever looks and goes leaves nothing behind. A picture of the screens may still have been on its way at the first time.
        Assert.Contains(Enumerable.Range(0, 3), _ =>
        {
            var (textures, targets) = (Texture.Living, RenderTarget.InUse);
            Edit();
            Change(SettingsMode.Tools, Grid, 2);
            Click(editor.Buttons.Back);
            Stage.Step(30);
            Stage.Press(Key.Return);
            Assert.True(Stage.StepUntil(() => !editor.SceneObject.Active));
            Stage.Step(30);
            return Texture.Living <= textures && RenderTarget.InUse <= targets;
        });
        Assert.Equal((true, Planet(4)), (clock.Now, selection.SelectedObject));
        (clock.Jd, selection.SelectedObject) = (Later, null);
    }

    /// <summary>The choices that look as if this photo couldn't have them.</summary>
    private IEnumerable<string> Closed() => Editor.Settings.Choices.Elements.Values.Where(static tab => tab.SceneObject.Active)
        .Select(static tab => tab.GetChildRecursively<SpriteText>("off")!)
        .Where(static title => title.ColorTag == "DisabledColor").Select(static title => title.Text);

    /// <summary>The lower half is a green meadow.</summary>
    private void StarsPassBehindWhatIsPainted()
    {
        using var meadow = new Texture(1280, 800, PixelFormat.Rgb8);
        for (var i = 1; i < meadow.Pixels().Length / 2; i += 3)
            meadow.Pixels()[i] = 80;
        Navigation.Back();
        Stage.Step();
        Assert.True(Stage.StepUntil(() => !Navigation.IsTransitInProgress, 7));
        var folder = DataHelper.PhotoFolderPath(Take(meadow));
        Open();
        var editor = Editor;

        // The landscape comes through at once, and two strokes under one veil are one step.
        Click(editor.Settings.Tiles[(int)SettingsMode.AR - 1]);
        Click(editor.Settings.List.GetItem(0, 1)!);
        Settle();
        Assert.True(editor.Settings.IsSkyMaskSettingSelected);

        // Whoever hesitates is told what to do, until the first stroke.
        var notices = ServiceInitializer.Instance<IInfoNoticeController>()!;
        Assert.False(notices.IsShowing);
        Assert.True(Stage.StepUntil(() => notices.IsShowing, 2));
        var (from, to) = (editor.Picture.ScreenMiddle + new Vector2(-200, -150), editor.Picture.ScreenMiddle + new Vector2(200, -150));
        Stage.Drag(from, to, 0.3);
        Stage.Step(5);
        Stage.Drag(from - new Vector2(0, 30), to - new Vector2(0, 30), 0.3);
        Stage.Step(60);
        Assert.False(notices.IsShowing);
        Save("mask-painting");
        Assert.NotNull(editor.Shown!.SkyMask);
        Click(editor.Buttons.Undo);
        Assert.Null(editor.Shown!.SkyMask);
        Click(editor.Buttons.Redo);

        // A server finds the sky: it is white in its answer, and one undo takes all masks away.
        using (var sky = new Texture(64, 64, PixelFormat.R8) { IsData = true })
        {
            sky.Pixels()[(64 * 32)..].Fill(255);
            Server.Files["/mask"] = new(sky.Encode(PictureFormat.Png), "image/png");
        }

        Click(editor.Settings.Choices.Elements["2"]);
        Save("mask-wait");
        Assert.True(Stage.StepUntil(() => !editor.AiMaskWait.IsRequesting, 20));
        Assert.Equal((255, 0), (MaskAt(from), MaskAt(from + new Vector2(0, 300))));
        var asked = Assert.Single(Server.Requests);
        Assert.Equal(("POST", "image/jpeg"), (asked.Method, asked.Headers["Content-Type"]));
        Assert.Matches("^/mask\\?timestamp=\\d+&token=[0-9a-f]{32}$", asked.Target);
        Click(editor.Buttons.Undo);
        Assert.Equal(0, MaskAt(from));
        Click(editor.Buttons.Undo);
        Assert.Equal(255, MaskAt(from));

        // Applied, it holds for what is drawn later.
        Click(editor.Settings.Apply);
        Settle();
        Save("mask-applied");
        Change(SettingsMode.Tools, Grid, 1);
        Save("mask-grid");

        // Without the camera's picture there is a plain sky. With it, landscape and mask are back.
        var masked = editor.Picture.RealTex!;
        using (var before = new Texture(masked.Width, masked.Height, masked.Format))
        {
            masked.Pixels().CopyTo(before.Pixels());
            Change(SettingsMode.AR, 0, 0);
            Save("mask-plain");
            Assert.InRange(Different(before, editor.Picture.RealTex!, Green), 100_000, int.MaxValue);
            Change(SettingsMode.AR, 0, 1);
            Save("mask-again");
            Assert.InRange(Different(before, editor.Picture.RealTex!, Green), 0, 20);
        }

        Click(editor.Buttons.Save);
        Assert.True(Stage.StepUntil(() => !editor.SceneObject.Active));
        Assert.Contains(Files(folder), file => file.Name == DataHelper.ImageFileName(TextureType.SkyMask));

        // Opened again, no group is open, the mask is there, and the eraser takes from it.
        Edit();
        Assert.Equal("Edit photo", editor.Buttons.Title.Text);
        Click(editor.Settings.Tiles[(int)SettingsMode.AR - 1]);
        Click(editor.Settings.List.GetItem(0, 1)!);
        Settle();
        Click(editor.Settings.Choices.Elements["0"]);
        Stage.Drag(from, from + new Vector2(100, 0), 0.2);
        Stage.Step(5);
        Assert.Equal((0, 255), (MaskAt(from + new Vector2(50, 0)), MaskAt(from + new Vector2(300, 0))));
        Stage.Press(Key.Escape);
        Stage.Step(2);
        Settle();
        Assert.Equal((SettingsMode.Categories, false), (editor.Settings.CurrentMode, editor.Buttons.Save.Enabled));

        // The program may end while the sky is drawn.
        Click(editor.Settings.Tiles[(int)SettingsMode.AR - 1]);
        Click(editor.Settings.List.GetItem(0, 0)!);
        Click(editor.Settings.Choices.Elements["0"]);
        Assert.True(editor.ProcessingAnimation);

        int MaskAt(Vector2 place)
        {
            var at = editor.Picture.ScreenPosToSpritePos(place);
            return editor.Shown!.SkyMask![((int)at.Y * 1280) + (int)at.X];
        }
    }

    /// <summary>The last icon in view is cut in its middle, so that everybody sees that there are more.</summary>
    [Theory]
    [InlineData(360, 10, 0)]
    [InlineData(340, 10, 10)]
    [InlineData(900, 10, 0)]
    public void Settings_that_do_not_fit_are_spread(float width, int count, int spacing) =>
        Assert.Equal(spacing, MetadataSettingsList.FindSpacing(width, count, itemSize: 80, iconSize: 48, scale: 1));

    private static string Text(FullMetadata all) => string.Join('\n', all.General.ToJson(), all.Constellations.ToJson(),
        all.Sky.ToJson(), all.Tools.ToJson(), all.Timelapse.ToJson(), all.Other.ToJson());
}
