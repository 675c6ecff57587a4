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
            Click(_main.TimeMachine);
            _stage.Step(30);
            Drag(_main.TimeMachine.timeSpinner, new(-150 - (round * 50), 0));
            Click(_main.TimeMachine.upBell);
            _stage.Step(30);
            Assert.StartsWith("Choose how long", guide.Step.Description.Text, StringComparison.Ordinal);
            Click("Cancel");
            _stage.Step(60);
            Assert.Equal((true, "Click the bell."), (guide.Card.SceneObject.Active, guide.Step.Description.Text));
            Click(_main.TimeMachine.upBell);
            _stage.Step(30);
            Click("Remind me");
            for (var frame = 0; frame < 60; frame++, _stage.Step())
                Assert.False(guide.Card.SceneObject.Active && guide.Step.Description.Text == "Click the bell.");
            Assert.False(guide.Card.SceneObject.Active);
            Click(_main.TimeMachine.upReset);
            _stage.Step(30);
            _stage.Press(Key.Escape);
            _stage.Step(60);
        }

        // Read ahead by hand, but nothing of it can be done on the sky.
        Follow("Tutorial13");
        Click("Calendar");
        Settle();
        Click(guide.NextButton);
        Click(guide.NextButton);
        _stage.Step(2);
        Assert.StartsWith("Click one of its times", guide.Step.Description.Text, StringComparison.Ordinal);
        Navigation.BackToMainScreen();
        Settle();
        Assert.StartsWith("Click “Calendar”", guide.Step.Description.Text, StringComparison.Ordinal);
    }

    [Fact]
    public void The_buttons_below_a_photo_stay_free()
    {
        var guide = SceneObject.FindAny<TutorialGuide>()!;
        Follow("Tutorial01");
        using var picture = new Texture(64, 64, PixelFormat.Rgb8);
        var storing = ServiceInitializer.Instance<IDataProvider>()!.CreatePhoto(picture, null, MetadataConstructor.CreateMetadata(), 16, 16);
        Assert.True(_stage.StepUntil(() => storing.IsCompleted));
        Navigation.Open(new PhotoViewState(NavigationSource.Button, "test", 0));
        Settle();
        Assert.Equal(0, guide.Card.alpha);
        Navigation.BackToMainScreen();
        Settle();
        Assert.Equal(1, guide.Card.alpha);
    }

    /// <summary>Over the sky and over the screen to which it leads, in a wide window and in a narrow one.</summary>
    [Theory]
    [InlineData(1280, 800)]
    [InlineData(500, 900)]
    public void Its_steps_go_along_and_leave_the_buttons_free(int width, int height)
    {
        _stage.Resize(width, height);
        Settle();
        var guide = SceneObject.FindAny<TutorialGuide>()!;
        Follow("Tutorial01");
        _stage.Press(Key.Escape);
        Assert.False(guide.Card.SceneObject.Active);
        Follow("Tutorial01");
        Assert.Equal((true, "Click “Search” at the bottom."), (guide.Card.SceneObject.Active, guide.Step.Description.Text));
        foreach (var control in (ReadOnlySpan<Control>)[_main.MainButtonsBar, _main.FastSettings, _main.TimeMachine])
            Assert.True(AreApart(guide.Card, control), control.GetType().Name);

        // With the controls on the other side all is mirrored.
        if (width > height)
        {
            var (side, middle) = (ServiceInitializer.Instance<IUISettings>()!.FLBPlace, guide.Card.position.X);
            side.Value = FLBPlace.Left;
            Settle();
            Assert.Equal(-middle, guide.Card.position.X, 1f);
            side.Value = FLBPlace.Right;
            Settle();
        }

        // By hand too.
        if (height > width)
            Click(guide.NextButton);
        Click("Search");
        Settle();
        Assert.StartsWith("Type a name", guide.Step.Description.Text, StringComparison.Ordinal);
        Assert.True(AreApart(guide.Card, _main.FloatingButton));
        Done(1, () =>
        {
            Click(SceneObject.FindAny<SearchTabControl>()!._editText!);
            _stage.Type("sat");
            var saturn = Wait<ObjectCell>(IsSaturn, "Saturn");
            Assert.StartsWith("Click the target", guide.Step.Description.Text, StringComparison.Ordinal);
            Click(saturn.targetButton!);
            Settle();
        });
        Assert.False(guide.Card.SceneObject.Active);

        static bool AreApart(Control one, Control other)
        {
            var (away, room) = (Vector2.Abs(one.position - other.position), (one.size + other.size) / 2);
            return away.X >= room.X || away.Y >= room.Y;
        }
    }
}
