using System.Globalization;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Orvid;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Where it is said what tonight's list shall hold, and in which part of the sky.</summary>
public sealed class TonightSheetTests
{
    /// <summary>In half of a small window long names take a second line, whether they are chosen or not.</summary>
    [Theory]
    [InlineData("de")]
    [InlineData("es")]
    public void Names_of_kinds_keep_their_size(string language)
    {
        using var screen = new TonightScreen(width: 800, height: 600, services: () => Localization.ActiveLanguage = language);
        var sheet = screen.Panel.SettingsControl;
        screen.Click(sheet.DateBar.OpenGridDots!);
        screen.Stage.Step(30);
        var names = new List<SpriteText>();
        foreach (var tile in sheet.Settings.Kinds.Values)
        {
            tile.SceneObject.All(names, inactive: false);
            Assert.All(names, static name => Assert.Equal((13, name.Text), (name.RealCharacterSize, name.DisplayString.Replace('\n', ' '))));
        }
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(900, 600)]
    [InlineData(500, 700)]
    public void The_sheet_opens_by_its_handles_and_makes_way_for_the_list(int width, int height)
    {
        using var screen = new TonightScreen(width: width, height: height);
        var (sheet, stage) = (screen.Panel.SettingsControl, screen.Stage);
        screen.Click(sheet.DateBar.OpenGridDots!);
        stage.Step(30);
        Assert.True(sheet.IsFull && sheet.Settings.IsRunning && !sheet.DateBarParams.IsRunning);
        NothingOverlaps();
        screen.Drag(sheet.ChangeViewButton, new(0, 60));
        stage.Step(30);
        Assert.False(sheet.IsFull);
        screen.Drag(sheet.ChangeViewButton, new(0, -60));
        stage.Step(30);
        Assert.True(sheet.IsFull);

        // Not over the list, which a low window leaves no room for.
        screen.List.OnWheel(-1);
        stage.Step(30);
        Assert.False(sheet.IsFull);
        NothingOverlaps();
        Assert.True(screen.List.VisibleItems.Values.Count(row => row != null && row.ScreenMiddle.Y - (row.PixelSize.Y / 2) >= 0) >= 3, "three whole rows");

        // What it has pushed out of a low window comes up under it.
        screen.Click(sheet.DateBar.OpenGridDots!);
        stage.Step(30);
        var over = sheet.Settings.MagnitudeSlider.ScreenMiddle;
        stage.Point(over.X, over.Y);
        for (var i = 0; i < 10; i++)
            stage.Wheel(-1);
        stage.Step(30);
        Assert.Equal((true, 1f, 1f), (sheet.IsFull, screen.Panel.Stargazing.FinalAlpha, screen.List.SortingTab!.FinalAlpha));
        NothingOverlaps();
        screen.Click(sheet.ChangeViewButton);
        stage.Step(30);
        Assert.False(sheet.IsFull);

        // Nor in a window of another width.
        screen.Click(sheet.DateBar.OpenGridDots!);
        stage.Step(30);
        Assert.True(sheet.IsFull);
        for (var i = 1; i <= 13; i++)
        {
            stage.Resize(1280 - (i * 60), 800);
            stage.Step(8);
            Assert.False(sheet.IsFull);
            NothingOverlaps();
        }

        void NothingOverlaps()
        {
            Control[] all = [sheet, screen.Panel.Stargazing, screen.List.SortingTab!, screen.List, SceneObject.FindAny<FloatingButton>()!];
            var parts = Array.FindAll(all, part => part.FinalAlpha > 0);
            for (var i = 0; i < parts.Length; i++)
                for (var k = i + 1; k < parts.Length; k++)
                {
                    var (a, b) = (parts[i], parts[k]);
                    var (apart, reach) = (a.PixelPosition - b.PixelPosition, (a.PixelSize + b.PixelSize) / 2);
                    Assert.True(Math.Abs(apart.X) >= reach.X - 1 || Math.Abs(apart.Y) >= reach.Y - 1 || b.PixelSize.Y <= 0,
                        $"{a.SceneObject.Name} lies over {b.SceneObject.Name} at {Screen.Width} x {Screen.Height}");
                }
        }
    }

    [Fact]
    public void A_part_of_the_sky_is_picked_by_turning_it()
    {
        using var screen = new TonightScreen();
        var sheet = screen.Panel.SettingsControl;
        screen.Click(sheet.DateBar.NextButton!);
        screen.Settle();
        var day = screen.Panel.GetStateParams().Params.Jd;
        screen.Click(sheet.DateBar.OpenGridDots!);
        screen.Stage.Step(30);
        screen.Click(sheet.Settings.DirectionPick);
        screen.Settle();
        var picker = SceneObject.FindAny<VisibleTonightDirection>()!;
        var before = picker.Degrees.Text;
        screen.Stage.Drag(new(640, 400), new(240, 400), 0.5);
        screen.Stage.Step(60);
        Assert.NotEqual(before, picker.Degrees.Text);
        screen.Click(picker.ButtonOk);
        screen.Settle();

        Assert.Same(screen.Panel, screen.Navigation.TopPanel);
        Assert.False(picker.IsRunning);
        Assert.Equal(day, screen.Panel.GetStateParams().Params.Jd);
        var asked = screen.Panel.VisibleTonightController.State!.VisibleTonightParams!;
        Assert.Equal((VisibleTonightArea.Direction, picker.Degrees.Text), (asked.Direction, $"{(int)asked.DirectionVec.X}°"));
        Assert.True(asked.DirectionVecTolerance is { X: > 10, Y: 45 });
    }

    [Fact]
    public void A_convertible_is_held_towards_it_with_the_live_picture_behind_the_sky()
    {
        HeldConvertible device = null!;
        var camera = new FakeCameraFeed { DidUpdateThisFrame = true };
        using var screen = new TonightScreen(services: () =>
        {
            (device, CameraFeedFactory.StandIn) = (new HeldConvertible(), camera);
            Platform.Sensors.Look();
        });
        using var held = device;
        screen.Click(screen.Panel.SettingsControl.DateBar.OpenGridDots!);
        screen.Stage.Step(30);
        screen.Click(screen.Panel.SettingsControl.Settings.DirectionPick);
        screen.Settle();
        var picker = SceneObject.FindAny<VisibleTonightDirection>()!;
        Assert.True(camera.IsPlaying);

        // A busy machine misses some of the turn. The compass makes up for it, little by little.
        for (var i = 0; i < 40 && Turned() is < 119 or > 123; i++)
            device.Hold(screen.Stage, 120, 30, 30);
        screen.Save("direction-held");
        Assert.InRange(Turned(), 119, 123);

        screen.Click(picker.ButtonOk);
        screen.Settle();
        Assert.False(camera.IsPlaying);
        Assert.Equal(121, screen.Panel.VisibleTonightController.State!.VisibleTonightParams!.DirectionVec.X, 3f);

        int Turned() => int.Parse(picker.Degrees.Text.TrimEnd('°'), CultureInfo.InvariantCulture);
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(500, 900)]
    public void Fingers_open_the_sheet_pull_the_list_and_choose_a_row(int width, int height)
    {
        using var screen = new TonightScreen(width: width, height: height);
        var (sheet, stage, list) = (screen.Panel.SettingsControl, screen.Stage, screen.List);
        stage.Tap(sheet.DateBar.OpenGridDots!.ScreenMiddle);
        stage.Step(30);
        Assert.True(sheet.IsFull);
        stage.Tap(sheet.DateBar.OpenGridDots!.ScreenMiddle);
        stage.Step(30);
        stage.Pull(list.ScreenMiddle, list.ScreenMiddle + new Vector2(0, 150), 12, 0);
        screen.Settle();
        Assert.True(list.ScrollPosition > 100, $"{list.ScrollPosition}");
        screen.ScrollTo("Jupiter");
        stage.Tap(screen.Row("Jupiter").TargetButton!.ScreenMiddle);
        screen.Settle();
        Assert.Equal((true, "Jupiter"), (screen.Panel.IsMinimized, screen.Selected?.Name));
    }
}
