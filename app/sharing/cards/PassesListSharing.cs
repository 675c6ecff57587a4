using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Passes on a card: as many rows as have room, none of which can be touched.</summary>
public sealed class PassesListSharing : BasePassesList
{
    public float MinHeight { get; set; }

    /// <summary>Of header and rows, or of the message.</summary>
    public float Height { get; private set; }

    private AstronomyTimeZoneInfo Zone => FromParam.TimeZone ?? AstronomyTimeZoneInfo.Utc;

    /// <summary>The rows that fit into a height, and no part of another one.</summary>
    public void FitInto(float height)
    {
        if (Message == PassesListMessage.NoMessage)
            Height = GetHeaderSpace(0)
                + (GetItemSpace(0, 0) * Math.Clamp(MathF.Floor((height - GetHeaderSpace(0)) / GetItemSpace(0, 0)), 0, Appearances.Count));
        DesignSize = new(0, Height);
    }

    public override void Init(IObjectInfoProvider objectInfoProvider, SkyParams fromParam,
        bool visiblePassesOnly, int visiblePassesOnlyItemCount, int allPassesItemCount)
    {
        base.Init(objectInfoProvider, fromParam, visiblePassesOnly, visiblePassesOnlyItemCount, allPassesItemCount);
        Height = Appearances.Count > 0
            ? GetHeaderSpace(0) + (GetItemSpace(0, 0) * Appearances.Count)
            : Math.Max(MinHeight, MessageText!.DesignSize.Y + MessageText.BorderMax.Y);
        DesignSize = new(0, Height);
    }

    public override string? TimeText(double jd, string superscript) =>
        jd < DayFrom.Jd - 1 ? null : AstroDateFormatter.FormatTime(new AstroDate(jd, Zone), DateTimeFormatterStyle.Short) + superscript;

    /// <summary>The card's own day has its year.</summary>
    public override string DateText(AstroDate date) =>
        new TimePhraseFactory.AstroDateComponents(FromParam).YearConsideredDate(date, DateTimeFormatterStyle.Medium);
}
