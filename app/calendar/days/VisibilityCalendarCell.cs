using Ostrel.Sky;
using VisibilityInfo = Ostrel.Sky.Calendar.VisibilityInfo;

namespace Ostrel.NoctovaPro;

/// <summary>A day with its light, its darkness and its Moon as a small chart.</summary>
public abstract class VisibilityCalendarCell : CalendarCell
{
    public void Init(VisibilityInfo visibilityInfo, SkyParams skyParams)
    {
        Show(visibilityInfo, skyParams);
        SetReady();
    }

    protected abstract void Show(VisibilityInfo visibilityInfo, SkyParams skyParams);
}
