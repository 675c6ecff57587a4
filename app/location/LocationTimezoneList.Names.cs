using System.Globalization;

namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

// From the names of the database to what people read, and in which order.
public sealed partial class LocationTimezoneList
{
    // Only what a language calls otherwise than the database.
    private const string NameTable = "zone";

    // Second names of zones that are listed by their city too.
    private static readonly HashSet<string> _machineNames = ["Australia/LHI", "GB", "GB-Eire", "GMT0", "NZ", "NZ-CHAT", "PRC", "ROC", "ROK", "UCT", "W-SU"];

    public static bool IsETC(string id) => id.StartsWith("Etc", StringComparison.Ordinal);

    /// <summary>The region.</summary>
    public static string FormatTimezoneHeader(string id) => IsETC(id) ? "GMT"
        : Localization.Localize("LOCATION_TIMEZONE_" + (id.IndexOf('/', StringComparison.Ordinal) is > 0 and var end
            ? "REGION_" + id[..end].ToUpperInvariant() : "OTHER_SECTION"));

    /// <summary>As the user's language calls its city.</summary>
    public static string FormatTimezoneName(string id) =>
        Localization.GetTranslations(NameTable)?.TryGetValue(id, out var name) == true ? name : FormatEnglishName(id);

    /// <summary>The signs of the zones "Etc/GMT+5" are the wrong way round: that one is five hours behind.</summary>
    public static string FormatEnglishName(string id) => IsETC(id) ? "GMT" + Signed(OffsetNow(id).Hours)
        : id[(id.IndexOf('/', StringComparison.Ordinal) + 1)..] is var name && name == id
            ? id
            : name.Replace('_', ' ').Replace("/", ", ", StringComparison.Ordinal);

    public static string FormatFullName(string id) =>
        id.Contains('/', StringComparison.Ordinal) ? $"{FormatTimezoneHeader(id)}/{FormatTimezoneName(id)}" : FormatTimezoneName(id);

    /// <summary>"UTC+5:30"</summary>
    public static string FormatOffset(TimeSpan offset)
    {
        var minutes = Math.Abs(offset.Minutes);
        return "UTC" + (offset < TimeSpan.Zero && offset.Hours == 0 ? FormatUtils.Minus + "0" : Signed(offset.Hours))
            + (minutes == 0 ? "" : string.Create(CultureInfo.InvariantCulture, $":{minutes:00}"));
    }

    /// <summary>
    /// First those without a region by their offset from GMT, then the regions, then the rest.
    /// Of several with one name and offset the first stays: by their English names, for other languages call different cities alike,
    /// and in a region also by those that are shown.
    /// </summary>
    public static IEnumerable<string> SortTimeZones(IEnumerable<string> ids, Func<string, TimeSpan> offset)
    {
        var seen = new HashSet<(int, string, TimeSpan)>();
        return ids.Where(id => !IsSecondName(id) && seen.Add((Group(id), FormatEnglishName(id), offset(id))))
            .Select(id => (Id: id, Group: Group(id), Header: FormatTimezoneHeader(id), Offset: offset(id), Name: FormatTimezoneName(id)))
            .DistinctBy(it => (it.Header, it.Name, it.Offset))
            .OrderBy(it => it.Group).ThenBy(it => it.Group == 1 ? it.Header : "", StringComparer.CurrentCulture)
            .ThenBy(it => it.Offset).ThenBy(it => it.Name, StringComparer.CurrentCulture)
            .Select(it => it.Id);

        static int Group(string id) => !id.Contains('/', StringComparison.Ordinal) ? 2 : IsETC(id) ? 0 : 1;
    }

    /// <summary>Some are English words, such as "Japan", and have no names in other languages.</summary>
    private static bool IsSecondName(string id) => _machineNames.Contains(id) || (Localization.ActiveLanguage != Localization.DefaultLanguage
        && !id.Contains('/', StringComparison.Ordinal) && char.IsLower(id[1]) && AstronomyTimeZoneInfo.CanonicalId(id) != id);

    private static TimeSpan OffsetNow(string id) => AstronomyTimeZoneInfo.ReadSystemTimeZone(id).GetUtcOffset(TimeUtils.GetNowJD());

    private static string Signed(int hours) => FormatUtils.FormatSigned(hours);
}
