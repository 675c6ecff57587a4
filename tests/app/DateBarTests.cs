using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class DateBarTests
{
    /// <summary>Ends of the range count by months, today by days; the arrow to the past says 1.</summary>
    [Theory]
    [InlineData(2026, 1, 1, false, true, "")]
    [InlineData(2026, 2, 20, true, true, "day 1, day -1, reset")]
    [InlineData(2026, 3, 1, true, false, "day 1, reset")]
    public void Arrows_lead_as_far_as_the_range(int year, int month, int day, bool hasPrevious, bool hasNext, string told)
    {
        using var stage = new Stage(640, 640);
        var all = new List<string>();
        var bar = TemplateParts.Create<DateBar>("Templates/Tonight/DateBar", BaseInterface.Create<BaseInterface>().SceneObject)!;
        bar.PrevNextClick += index => all.Add($"day {index}");
        bar.ResetClick += () => all.Add("reset");
        bar.UpdateDate(At(year, month, day), TimeUtils.GetNowJD(), At(2026, 1, 20), At(2026, 3, 10), false, false);
        stage.Step(3);
        Assert.Equal((hasPrevious, hasNext, month == 1), (bar.PrevButton!.IsRunning, bar.NextButton!.IsRunning, bar.IsNow));
        if (hasPrevious && hasNext)
            Assert.True(bar.PrevButton.PixelPosition.X < bar.DateButton!.PixelPosition.X && bar.NextButton.PixelPosition.X > bar.DateButton.PixelPosition.X);
        if (told.Length > 0)
            foreach (var button in new[] { bar.PrevButton, bar.NextButton, bar.ResetDate! })
                stage.Click(button.PixelPosition.X + 320, button.PixelPosition.Y + 320);
        Assert.Equal(told, string.Join(", ", all));
    }

    private static SkyParams At(int year, int month, int day) =>
        new(new AstroDate(year, month, day, 15, 0, 0, AstronomyTimeZoneInfo.Utc).Jd, null, AstronomyTimeZoneInfo.Utc);
}
