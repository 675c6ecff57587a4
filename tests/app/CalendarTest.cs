/*
 * Starts the whole program for calendar tests and gives them hands and eyes on it. The constructor
 * sets the clock, loads the usual start, steps until two scenes and the sky viewer are there, and
 * puts the observer in London. Panel stays null until a test calls Open, and Controller, Page,
 * Cells and Marked all go through it. Dispose ends the stage.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The calendar over the running sky, used like a user does.</summary>
public abstract class CalendarTest : IDisposable
{
    protected static readonly Location London = new(51.48, 0, 50, "Europe/London", Location.Type.User),
        Auckland = new(-36.85, 174.76, 20, "Pacific/Auckland", Location.Type.User);

    protected readonly Stage Stage = new(draw: false) { SkipsPictures = true };
    protected CalendarPanel Panel = null!;

    protected CalendarTest()
    {
        // Set before the start is loaded, so that the program begins with this moment. London
        // keeps UTC in March, so it is still the 10th there, two minutes before midnight.
        WallClock.Utc = new DateTime(2027, 3, 10, 23, 58, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(Stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        Stage.Step(5);
        Sky.LocationProvider.CurrentLocation = London;
    }

    protected static ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;

    protected CalendarGridController Controller => Panel.GridController;
    protected CalendarGrid Page => Controller.Grid.CurrentGrid;

    public void Dispose() => Stage.Dispose();

    protected static Vector2 Middle(Control control) => control.ScreenMiddle;

    /// <summary>Small letters and capitals, without the room above and below them.</summary>
    protected static (float Left, float Right, float Bottom, float Top) Letters(SpriteText text)
    {
        var (left, right, _, _) = Rectangle(text);
        // A band of 0.6 of the character size around the middle: at size 20 it reaches 6 pixels up
        // and 6 down.
        var half = text.RealCharacterSize * 0.3f;
        return (left, right, text.PixelPosition.Y - half, text.PixelPosition.Y + half);
    }

    protected static (float Left, float Right, float Bottom, float Top) Rectangle(Control control) =>
        (control.PixelPosition.X - (control.PixelSize.X / 2), control.PixelPosition.X + (control.PixelSize.X / 2),
            control.PixelPosition.Y - (control.PixelSize.Y / 2), control.PixelPosition.Y + (control.PixelSize.Y / 2));

    protected void Open(IPanelState state) => Panel = Open<CalendarPanel>(state);

    /// <summary>In front of everything, without a way there.</summary>
    protected T Open<T>(IPanelState state) where T : MonthPanel
    {
        // The template is found by the name of T, so a panel class and its template must be named
        // alike.
        var panel = TemplateParts.Create<T>($"Templates/Panels/{typeof(T).Name}", SceneObject.FindAny<InterfaceScript>()!.RootContent.SceneObject)!;
        panel.SceneObject.LocalPosition = new(0, 0, -200);
        panel.SetState(state, () => { });
        Stage.Step(3);
        return panel;
    }

    protected void Click(Control control)
    {
        var at = Middle(control);
        Stage.Click(at.X, at.Y);
    }

    /// <summary>The days of the page shown, in their order.</summary>
    protected List<CalendarCell> Cells()
    {
        // Sorted by time, so that an index is a day: on a page of March, Cells()[9] is the 10th.
        var all = new List<CalendarCell>();
        Page.SceneObject.All(all);
        return [.. all.Where(cell => cell.SceneObject.ActiveInHierarchy).OrderBy(cell => cell.SkyParams.Jd)];
    }

    /// <summary>The days that have a mark.</summary>
    protected List<int> Marked(string mark) =>
        [.. Cells().Where(cell => cell.SceneObject.Children.Any(child => child.Active && child.Name.StartsWith(mark, StringComparison.Ordinal)))
            .Select(cell => cell.SkyParams.Date().Day)];
}
