/*
 * Joins six text drums into one date and time. Where a drum has no bounds its index runs on
 * without end, and it is wrapped into the calendar's or clock's range only when read or shown.
 * OnCreate gives the drums their texts and callbacks; from then on a drum that comes to rest calls
 * CheckDate or its own handler, which may turn another drum before TimeChanged is raised.
 * Assigning Time passes these callbacks by, so it corrects no day.
 */
using System.Globalization;

namespace Ostrel;

/// <summary>Drums for a date and a time. The day follows month and year, and the half of the day follows the hour.</summary>
/// <remarks>Years before the first count as 0, -1 and so on.</remarks>
public sealed partial class DrumTimePicker : Control
{
    /// <summary>
    /// The day drum counts in rounds of 31 whatever the month, so an index keeps its day when the
    /// month changes; CheckBadDay steps over days that the month lacks.
    /// </summary>
    private const int MostDays = 31;

    public TextDrum Year { get; set; } = null!;
    public TextDrum Month { get; set; } = null!;
    public TextDrum Day { get; set; } = null!;
    public TextDrum Hour { get; set; } = null!;
    public TextDrum Minute { get; set; } = null!;

    /// <summary>Before noon or after.</summary>
    public TextDrum Am { get; set; } = null!;
    public SpriteText? Colon { get; set; }

    /// <summary>A clock of twelve hours.</summary>
    public bool AmPm { get; set; }
    public int MaxYear { get; } = 8999;

    /// <summary>Comes when a drum has come to rest, but not while the day still corrects itself.</summary>
    public Action? TimeChanged { get; set; }

    /// <summary>Setting it tells nobody.</summary>
    public (int Year, int Month, int Day, int Hour, int Minute) Time
    {
        // Month and day count from 1, so one is taken off before wrapping and put back after:
        // month index 13 gives Wrap(12, 12) + 1 = 1. The year is not carried along.
        get =>
            (Year.CurrentIndex, Wrap(Month.CurrentIndex - 1, 12) + 1, Wrap(Day.CurrentIndex - 1, MostDays) + 1,
                Wrap(Hour.CurrentIndex, 24), Wrap(Minute.CurrentIndex, 60));
        set
        {
            (Year.CurrentIndex, Month.CurrentIndex, Day.CurrentIndex) = (value.Year, value.Month, value.Day);
            (Hour.CurrentIndex, Minute.CurrentIndex, Am.CurrentIndex) = (value.Hour, value.Minute, AmIndexByHourIndex(value.Hour));
        }
    }

    /// <summary>The month has no such day.</summary>
    public bool IsBadDay => CheckBadDay(Year.CurrentIndex, Month.CurrentIndex, Day.CurrentIndex, 0, false);
    public bool IsAnimating => Any(static drum => drum.IsScrolling);
    public bool IsMoving => Any(static drum => drum.IsMoving);

    private TextDrum[] Drums => [Year, Month, Day, Hour, Minute, Am];

    public static int AmIndexByHourIndex(int hourIndex) => Wrap(hourIndex, 24) > 11 ? 1 : 0;

    public void StopScrolling()
    {
        foreach (var drum in Drums)
            drum.StopScrolling();
    }

    /// <summary>
    /// StopScrolling runs on to a whole item, which still raises OnIndexChanged; this leaves each
    /// drum where it is, perhaps between two items, and raises nothing.
    /// </summary>
    public void Stop()
    {
        foreach (var drum in Drums)
            drum.Stop();
    }

    /// <param name="direction">In which the day was turned; 0 when another drum was.</param>
    /// <param name="scroll">Turns what is wrong.</param>
    public bool CheckBadDay(int yearIndex, int monthIndex, int dayIndex, int direction, bool scroll)
    {
        // The day is not looked at yet: once the year has come to rest within its bounds, its
        // callback checks the date again.
        if (Math.Abs(yearIndex) > MaxYear)
        {
            Year.ScrollToIndex(Math.Clamp(yearIndex, -MaxYear, MaxYear));
            return true;
        }

        var month = Wrap(monthIndex - 1, 12) + 1;
        var day = Wrap(dayIndex - 1, MostDays) + 1;
        if (IsDay(day))
            return false;
        if (!scroll)
            return true;
        // A day that was turned goes on in the same direction, otherwise it goes back. With 30
        // days in the month, turning from 30 to 31 leads on to index 32, shown as 1; if the month
        // changed under day 31, index 30 is taken.
        var way = direction < 1 ? -1 : 1;
        var right = dayIndex + way;
        while (!IsDay(Wrap(right - 1, MostDays) + 1))
            right += way;
        Day.ScrollToIndex(right);
        return true;

        bool IsDay(int day) => day <= AstroDate.DaysInMonth(yearIndex, month) && !AstroDate.IsLeftOut(yearIndex, month, day);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (Am is null || Am.SceneObject.Active == AmPm)
            return;
        // The hour drum keeps the text of an index it has drawn, so without this 15 would not turn
        // into 03.
        Hour.Invalidate();
        Am.SetActive(AmPm);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        AmPm = Device.Is12HourFormat;
        if (Year is null || Month is null || Day is null || Hour is null || Minute is null || Am is null)
            return;
        Am.SceneObject.Active = AmPm;
        Year.GetString = DateTimeFormatter.FormatYearInDate;
        Month.GetString = index => DateTimeFormatter.FormatMonthInDate(Wrap(index - 1, 12) + 1);
        Day.GetString = index => DateTimeFormatter.FormatDayInDate(Wrap(index - 1, MostDays) + 1);
        Hour.GetString = HourText;
        Minute.GetString = index => Two(Wrap(index, 60));
        Am.GetString = index => index is 0 or 1 ? Localization.Localize(index == 0 ? "COMMON_HOUR_AM" : "COMMON_HOUR_PM", "common") : "";

        Year.OnIndexChanged = (index, _) => CheckDate(index, Month.CurrentIndex, Day.CurrentIndex, 0);
        Month.OnIndexChanged = (index, _) => CheckDate(Year.CurrentIndex, index, Day.CurrentIndex, 0);
        Day.OnIndexChanged = (index, before) => CheckDate(Year.CurrentIndex, Month.CurrentIndex, index, index - before);
        Hour.OnIndexChanged = (index, _) =>
        {
            // ScrollToIndex clears IsUsers, so the handler of Am below won't add or take twelve
            // hours when Am comes to rest.
            Am.ScrollToIndex(AmIndexByHourIndex(index));
            TimeChanged?.Invoke();
        };
        Minute.OnIndexChanged = (_, _) => TimeChanged?.Invoke();
        // Hour index 15 becomes 3 when the user turns Am from 1 to 0, and stays if Am falls back
        // to where it was. Setting CurrentIndex raises nothing, so the two handlers don't drive
        // each other.
        Am.OnIndexChanged = (index, before) =>
        {
            // One that only follows the hours must not move them.
            if (Am.IsUsers)
                Hour.CurrentIndex += 12 * Math.Sign(index - before);
            TimeChanged?.Invoke();
        };
    }

    /// <summary>
    /// Callers need 0 to period - 1 for negative values too: month index 0 must give Wrap(-1, 12) +
    /// 1 = 12.
    /// </summary>
    private static int Wrap(int value, int period) => MathEx.Remainder(value, period);
    private static string Two(int number) => number.ToString("00", CultureInfo.InvariantCulture);

    private string HourText(int index)
    {
        var hour = Wrap(index, 24);
        return Two(!AmPm ? hour : hour is 0 or 12 ? 12 : hour % 12);
    }

    /// <summary>
    /// A day that has to move is already scrolling when CheckBadDay returns, so TimeChanged waits
    /// until the day rests and its callback leads here again.
    /// </summary>
    private void CheckDate(int year, int month, int day, int direction)
    {
        CheckBadDay(year, month, day, direction, true);
        if (!Day.IsScrolling)
            TimeChanged?.Invoke();
    }

    private bool Any(Func<TextDrum, bool> test) => test(Year) || test(Month) || test(Day) || test(Hour) || test(Minute) || test(Am);
}
