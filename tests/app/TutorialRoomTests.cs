/*
 * Checks where the guide's card stands and which step it shows while someone follows a tutorial,
 * goes back, reads ahead or does it again. The tests start a tutorial with Follow from the base
 * class, act on the app and read the card's text, its visibility and its place. Texts are compared
 * after frames have passed, as the guide follows the state of the app and needs time to notice it.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The steps of a tutorial stand where they can be done.</summary>
public sealed class TutorialRoomTests : TutorialTest
{
    /// <summary>What was taken back is to be done again, and who follows a tutorial for the second time is done with the same deed.</summary>
    [Fact]
    public void Its_steps_stand_where_they_can_be_done()
    {
        var guide = SceneObject.FindAny<TutorialGuide>()!;
        for (var round = 0; round < 2; round++)
        {
            Follow("Tutorial10");
            Click(Main.TimeMachine);
            Stage.Step(30);
            // The second round goes 200 pixels instead of 150, so its reminder is for another time
            // than the first.
            Drag(Main.TimeMachine.TimeSpinner, new(-150 - (round * 50), 0));
            Click(Main.TimeMachine.UpBell);
            Stage.Step(30);
            Assert.StartsWith("Choose how long", guide.Step.Description.Text, StringComparison.Ordinal);
            Click("Cancel");
            Stage.Step(60);
            // Cancelling takes back the step before, so the guide asks for the bell again and not
            // for the duration.
            Assert.Equal((true, "Click the bell."), (guide.Card.SceneObject.Active, guide.Step.Description.Text));
            Click(Main.TimeMachine.UpBell);
            Stage.Step(30);
            Click("Remind me");
            // Looks at each of 60 frames, because the closing dialog could let the bell's step
            // flash up for a moment, which a look at the end would miss.
            for (var frame = 0; frame < 60; frame++, Stage.Step())
                Assert.False(guide.Card.SceneObject.Active && guide.Step.Description.Text == "Click the bell.");
            Assert.False(guide.Card.SceneObject.Active);
            Click(Main.TimeMachine.UpReset);
            Stage.Step(30);
            Stage.Press(Key.Escape);
            Stage.Step(60);
        }

        // Read ahead by hand, but nothing of it can be done on the sky.
        Follow("Tutorial13");
        Click("Calendar");
        Settle();
        // Two clicks go ahead to the step with the times without a day being clicked.
        Click(guide.NextButton);
        Click(guide.NextButton);
        Stage.Step(2);
        Assert.StartsWith("Click one of its times", guide.Step.Description.Text, StringComparison.Ordinal);
        Navigation.BackToMainScreen();
        Settle();
        // On the main screen there are no times to click, so the guide falls back to the step that
        // leads to the calendar.
        Assert.StartsWith("Click “Calendar”", guide.Step.Description.Text, StringComparison.Ordinal);
    }

    [Fact]
    public void The_buttons_below_a_photo_stay_free()
    {
        var guide = SceneObject.FindAny<TutorialGuide>()!;
        Follow("Tutorial01");
        using var picture = new Texture(64, 64, PixelFormat.Rgb8);
        var storing = ServiceInitializer.Instance<IDataProvider>()!.CreatePhoto(picture, null, MetadataConstructor.CreateMetadata(), 16, 16);
        // The photo is stored in a task, so frames go on until it has ended; opened earlier, the
        // view might find no photo.
        Assert.True(Stage.StepUntil(() => storing.IsCompleted));
        Navigation.Open(new PhotoViewState(NavigationSource.Button, "test", 0));
        Settle();
        // The card gives way by its transparency, and the tutorial goes on: back on the main
        // screen it is fully visible without being started again.
        Assert.Equal(0, guide.Card.Alpha);
        Navigation.BackToMainScreen();
        Settle();
        Assert.Equal(1, guide.Card.Alpha);
    }

    /// <summary>Over the sky and over the screen to which it leads, in a wide window and in a narrow one.</summary>
    [Theory]
    [InlineData(1280, 800)]
    [InlineData(500, 900)]
    public void Its_steps_go_along_and_leave_the_buttons_free(int width, int height)
    {
        Stage.Resize(width, height);
        Settle();
        var guide = SceneObject.FindAny<TutorialGuide>()!;
        Follow("Tutorial01");
        Stage.Press(Key.Escape);
        // Escape on the main screen ends the guidance, and following the same tutorial again must
        // bring it back at its first step.
        Assert.False(guide.Card.SceneObject.Active);
        Follow("Tutorial01");
        Assert.Equal((true, "Click “Search” at the bottom."), (guide.Card.SceneObject.Active, guide.Step.Description.Text));
        foreach (var control in (ReadOnlySpan<Control>)[Main.MainButtonsBar, Main.FastSettings, Main.TimeMachine])
            Assert.True(AreApart(guide.Card, control), control.GetType().Name);

        // With the controls on the other side all is mirrored.
        if (width > height)
        {
            // Positions count from the middle of the screen, so mirroring changes just the sign: a
            // card at -300 has to stand at 300, within one pixel. The side is put back afterwards
            // for the checks that follow.
            var (side, middle) = (ServiceInitializer.Instance<IUISettings>()!.FLBPlace, guide.Card.PixelPosition.X);
            side.Value = FLBPlace.Left;
            Settle();
            Assert.Equal(-middle, guide.Card.PixelPosition.X, 1f);
            side.Value = FLBPlace.Right;
            Settle();
        }

        // By hand too.
        if (height > width)
            Click(guide.NextButton);
        Click("Search");
        Settle();
        Assert.StartsWith("Type a name", guide.Step.Description.Text, StringComparison.Ordinal);
        // The search screen has its own button, which the card must leave free too.
        Assert.True(AreApart(guide.Card, Main.FloatingButton));
        Done(1, () =>
        {
            Click(SceneObject.FindAny<SearchTabControl>()!.EditText!);
            Stage.Type("sat");
            var saturn = Wait<ObjectCell>(IsSaturn, "Saturn");
            Assert.StartsWith("Click the target", guide.Step.Description.Text, StringComparison.Ordinal);
            Click(saturn.TargetButton!);
            Settle();
        });
        Assert.False(guide.Card.SceneObject.Active);

        static bool AreApart(Control one, Control other)
        {
            // Positions are centres, so two controls are apart once their distance reaches half
            // the sum of their sizes in one direction. Widths of 100 and 60 need 80; touching
            // edges still count as apart.
            var (away, room) = (Vector2.Abs(one.PixelPosition - other.PixelPosition), (one.PixelSize + other.PixelSize) / 2);
            return away.X >= room.X || away.Y >= room.Y;
        }
    }
}
