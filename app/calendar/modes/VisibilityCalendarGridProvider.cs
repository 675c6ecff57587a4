/*
 * Serves one of two chart styles, fixed by isCircle when the provider is made, which decides
 * templates, block heights and the source of reminders alike. A cell needs the answer for its own
 * day only, while the info block needs three days. UpdateInfoBlock therefore gathers three answers
 * and publishes them together, and GetInfoBlock should be asked once completion has been called.
 */
using Ostrel.Sky;
using VisibilityInfo = Ostrel.Sky.Calendar.VisibilityInfo;

namespace Ostrel.NoctovaPro;

/// <summary>Light, darkness and Moon of each day, as rings or as bars.</summary>
public sealed class VisibilityCalendarGridProvider(bool isCircle)
    : CalendarGridProvider(isCircle ? "Templates/Calendar/RingsCell" : "Templates/Calendar/BarsCell")
{
    // Yesterday, today, tomorrow.
    private VisibilityInfo[]? _infos;

    protected override ReminderSource TimeSource => isCircle ? ReminderSource.EventTime_Visibility_Circle : ReminderSource.EventTime_Visibility_Line;

    public override float BlockSpace(SkyParams skyParams, int index, float width) =>
        isCircle ? VisibilityBlock_CircleChart.ExpectedHeight(width) : VisibilityBlock_LineChart.ExpectedHeight(width);

    public override void UpdateInfoBlock(SkyParams skyParams, Action completion)
    {
        var day = new LocalDaySpan(skyParams);
        CurrentParams = skyParams;

        // Each request has its own answers.
        var (infos, missing) = (new VisibilityInfo[3], 3);
        SkyParams[] days = [day.Before.Day, day.Day, day.After.Day];
        for (var i = 0; i < days.Length; i++)
        {
            // A copy for each request: the lambdas would share i, which is 3 once the loop ends,
            // so a late answer would write past the array.
            var place = i;
            Settings.DayInfoProvider.GetVisibilityInfo(days[i], (_, info) =>
            {
                infos[place] = info;
                // The answers may come in any order: the count goes 2, 1, 0, and only the third
                // goes on, provided that the day is still the chosen one.
                if (--missing > 0 || CurrentParams != skyParams)
                    return;
                _infos = infos;
                completion();
            });
        }
    }

    public override Control? GetInfoBlock(SkyParams skyParams, int index)
    {
        // The names follow the order of the requests, whereas Init below takes today first.
        if (_infos is not [var yesterday, var today, var tomorrow] || skyParams != CurrentParams)
            return null;
        var block = Resources.Load<Template>(isCircle ? "Templates/Calendar/RingsBlock" : "Templates/Calendar/BarsBlock")?.Create().Get<VisibilityBlock>();
        if (block == null)
            return null;
        (block.IndexedHrefSunClicked, block.IndexedHrefSunPressed) =
            ((param, type) => TimeClicked(Settings.Objects.Sun, param, type), (param, type) => TimeLongPressed(Settings.Objects.Sun, param, type));
        (block.IndexedHrefMoonClicked, block.IndexedHrefMoonPressed) =
            ((param, type) => TimeClicked(Settings.Objects.Moon, param, type), (param, type) => TimeLongPressed(Settings.Objects.Moon, param, type));
        block.Init(today, yesterday, tomorrow, skyParams);
        return block;
    }

    protected override void Fill(CalendarGrid grid, CalendarCell cell, SkyParams day) => Settings.DayInfoProvider.GetVisibilityInfo(day, (param, info) =>
    {
        // A late answer for a day that the cell no longer shows is dropped.
        if (!cell.IsActual(param))
            return;
        ((VisibilityCalendarCell)cell).Init(info, day);
        TryStartAnimation(grid, cell);
    });
}
