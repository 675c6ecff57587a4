using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Title, place and time.
public abstract partial class BaseSharing
{
    private string _place = "", _moment = "";

    protected virtual float FrameWidth => DefaultFrameSize;

    /// <summary>The moment has room in a line of its own.</summary>
    protected bool IsTimeWhole => Time.GetTextWidthForCharacterSize(_moment, Time.BaseCharacterSize) <= LineWidth;

    private float LineWidth => FrameWidth - TopBarControl.BorderMin.X - TopBarControl.BorderMax.X;

    /// <summary>Letters of stars stay small: "α CENTAURI".</summary>
    public static string ToUpperStringWithGreekCharacters(string str) =>
        string.Concat(str.Select(static letter => Utils.IsGreek(letter) ? letter.ToString() : letter.ToString().InCapitals()));

    /// <summary>Wraps a text into the title's width.</summary>
    public void AdjustTitle(SpriteText text, float parentWidth, int expectedHeight) =>
        AdjustText(text, parentWidth - Title.BorderMin.X - Title.BorderMax.X, expectedHeight);

    public static void AdjustText(SpriteText text, float width, int expectedHeight) => text.SetExpectedWidthAndHeight(width, expectedHeight);

    public static bool IsLongText(SpriteText text, float expectedHeight) => text.DesignSize.Y >= expectedHeight;

    protected void SetLocation(SkyParams param)
    {
        _place = param.Location?.FormatLocation() ?? "";
        JoinTopBar();
    }

    /// <param name="days">To a second moment; 0 for none.</param>
    protected void SetTime(DateTimeFormatterStyle date, DateTimeFormatterStyle timeOfDay, SkyParams param, double days = 0)
    {
        var begin = new AstroDate(param.Jd, param.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        _moment = date == DateTimeFormatterStyle.None && timeOfDay == DateTimeFormatterStyle.None ? "" : Write(begin);
        if (days != 0 && _moment.Length > 0)
            _moment += " – " + Write(begin.AddDays(days));
        JoinTopBar();

        string Write(AstroDate moment) => date == DateTimeFormatterStyle.None || timeOfDay == DateTimeFormatterStyle.None
            ? AstroDateFormatter.Format(moment, date, timeOfDay)
            : AstroDateFormatter.FormatMoment(moment, date, timeOfDay);
    }

    protected static float HeightOf(SpriteText line) => line.IsRunning && line.Text.Length > 0 ? line.DesignSize.Y : 0;

    /// <summary>Both stand in one line if there is room.</summary>
    private void JoinTopBar()
    {
        var joined = _place.Length > 0 && _moment.Length > 0 ? _place + FormatUtils.PartSeparator + _moment : _place + _moment;
        var isOne = Location.GetTextSizeSimple(joined).X <= LineWidth;
        (Location.Text, Time.Text) = isOne ? (joined, "") : (_place, _moment);
        Time.BorderMax = Time.BorderMax with { Y = Location.DesignSize.Y };
        (Location.SceneObject.Active, Time.SceneObject.Active) = (Location.Text.Length > 0, Time.Text.Length > 0);
    }
}
