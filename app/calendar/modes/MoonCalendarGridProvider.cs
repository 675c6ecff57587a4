/*
 * Shows the Moon in each day's cell and a block of details for the chosen day. Both are filled by
 * answers that may come late, so each answer is checked against the day still wanted before it is
 * used. UpdateInfoBlock stores the details and calls completion, and only then should GetInfoBlock
 * be asked for the block.
 */
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The Moon of each day.</summary>
public sealed class MoonCalendarGridProvider() : CalendarGridProvider("Templates/Calendar/MoonCell")
{
    private MoonFullInfo? _info;

    protected override ReminderSource TimeSource => ReminderSource.EventTime_Moon;

    /// <summary>
    /// Depends on the width only, so the room is known before the details arrive.
    /// </summary>
    public override float BlockSpace(SkyParams skyParams, int index, float width) => MoonCalendarBlock.ExpectedHeight(width);

    public override void UpdateInfoBlock(SkyParams skyParams, Action completion)
    {
        // Set before the request, since an answer that comes within the call is already compared
        // with it.
        CurrentParams = skyParams;
        Settings.DayInfoProvider.GetMoonFullInfo(skyParams, (param, info) =>
        {
            if (param != CurrentParams)
                return;
            _info = info;
            completion();
        });
    }

    public override Control? GetInfoBlock(SkyParams skyParams, int index)
    {
        if (_info is not { } info || skyParams != CurrentParams)
            return null;
        var block = Resources.Load<Template>("Templates/Calendar/MoonBlock")?.Create().Get<MoonCalendarBlock>();
        block?.IndexedHrefClicked = OnIndexedHrefClicked;
        block?.IndexedHrefPressed = (param, type) => TimeLongPressed(Settings.Objects.Moon, param, type);
        // Above 0 the Moon is up and the block gets the set; at 0, below it or without a Moon it
        // gets the rise.
        var isUp = Settings.Objects.Moon?.GetAltitude(skyParams.Jd, Settings.Navigator) > 0;
        block?.Init(info, isUp ? CalendarEventType.Set : CalendarEventType.Rise, skyParams);
        return block;
    }

    protected override void Fill(CalendarGrid grid, CalendarCell cell, SkyParams day) => Settings.DayInfoProvider.GetMoonInfo(day, (param, moon) =>
    {
        if (!cell.IsActual(param))
            return;
        ((MoonCalendarCell)cell).Init(moon);
        TryStartAnimation(grid, cell);
    });

    private void OnIndexedHrefClicked(SkyParams param, NotificationType type)
    {
        TimeClicked(Settings.Objects.Moon, param, type);
        ServiceInitializer.Instance<IExperienceProvider>()?.CompleteTutorial("Tutorial13", false);
    }
}
