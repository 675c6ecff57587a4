/*
 * Checks how twilights are shown and how their span is found. The first test starts the whole
 * program, opens the calendar panel in a window 500 wide and measures the periods that are laid
 * out there. The second calls Twilights.Span alone, with hours of yesterday, today and tomorrow,
 * and needs neither stage nor scenes.
 */
using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class TwilightTests
{
    /// <summary>Morning and evening of three twilights, in a narrow window and with the largest letters.</summary>
    [Theory]
    [InlineData("en-US", true)]
    [InlineData("ko-KR", true)]
    [InlineData("de-DE", false)]
    public void Long_times_take_two_lines_and_none_touch(string culture, bool inTwoLines)
    {
        using var stage = new Stage(500, 900, draw: false) { SkipsPictures = true };
        SystemCulture.Use(CultureInfo.GetCultureInfo(culture));
        // Culture, letter size and clock are set before the program loads, so that the first
        // layout already has them.
        Accessibility.SystemMultiplier = () => FontSizeAccessibility.MaxMultiplier;
        WallClock.Utc = new(2027, 8, 9, 20, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        Localization.ActiveLanguage = Font.Language = culture[..2];
        stage.Step(5);
        var panel = TemplateParts.Create<CalendarPanel>("Templates/Panels/CalendarPanel", SceneObject.FindAny<InterfaceScript>()!.RootContent.SceneObject)!;
        panel.SetState(new CalendarPanelState("3", NavigationSource.Button), () => { });
        // Entries may still be null while the blocks are being made; the layout can be measured
        // once one is there.
        Assert.True(stage.StepUntil(() => panel.GridController.CalendarInfo.VisibleItems.Values.Any(block => block != null)));
        stage.Step(3);
        var periods = ((VisibilityBlock)panel.GridController.CalendarInfo.VisibleItems.Values.Single()!).Twilights.Periods;
        // Y grows upwards: in two lines the end stands more than 10 pixels below the start.
        Assert.All(periods, period => Assert.Equal(inTwoLines, period.EndTime.PixelPosition.Y < period.StartTime.PixelPosition.Y - 10));
        // Neighbours are measured from edge to edge and keep at least 4 pixels between them.
        for (var i = 1; i < periods.Length; i++)
            Assert.True(Right(periods[i - 1]) + 4 <= periods[i].PixelPosition.X - (periods[i].PixelSize.X / 2));
        // 250 is half the width of the window, so the last period must not run out of it.
        Assert.InRange(Right(periods[^1]), 0, 250);

        static float Right(Control control) => control.PixelPosition.X + (control.PixelSize.X / 2);
    }

    /// <summary>The hours of Ushuaia's astronomical twilight: in March, early, in the middle and late in December, and on its last but one day.</summary>
    [Theory]
    [InlineData(3.8, 4.9, 22.8, 23.7, 0, 0, 0, 0, 3.8, 23.7)]
    [InlineData(0, 2.1, 24.7, 0, 24.6, 0, 0, 26, 0.6, 26)]
    [InlineData(0, 1.7, 0, 0, 25.2, 0, 0, 0, 1.2, 1.7)]
    [InlineData(0, 0, 0, 0, 0, 0, 0, 0, 0, 0)]
    [InlineData(0, 0, 25.3, 0, 0, 0, 0, 25.9, 25.3, 25.9)]
    public void A_twilight_has_both_its_ends(double morningStart, double morningEnd, double eveningStart, double eveningEnd,
        double yesterdaysStart, double yesterdaysEnd, double tomorrowsStart, double tomorrowsEnd, double from, double to)
    {
        // Zero stands for an end that doesn't occur. Yesterday's start is moved into today's
        // hours: 24.6 becomes 0.6, while a zero stays zero and isn't turned into -24. Tomorrow's
        // hours come already counted on, as 26.
        var span = Twilights.Span(new(morningStart, morningEnd, eveningStart, eveningEnd),
            new(0, 0, yesterdaysStart == 0 ? 0 : yesterdaysStart - 24, yesterdaysEnd), new(tomorrowsStart, tomorrowsEnd, 0, 0));
        // 24.6 - 24 isn't exactly 0.6 in binary, hence the rounding of the start.
        Assert.Equal((from, to), (Math.Round(span.FromJd, 6), span.ToJd));
    }
}
