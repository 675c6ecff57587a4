namespace Ostrel.Sky.SkyCalculator;

/// <summary>Puts the names of an event's objects, and their kind, into a text.</summary>
/// <remarks>Null when the text names what isn't known.</remarks>
public sealed class ObjectFormatter(ISkyObjectsInfoProvider? infoProvider)
{
    internal const string AnyObject = "%{RT_object";
    private const string TypeTemplate = "%{RT_type}";

    public string? ObjectName(CalendarEventObject? eventObject) => eventObject == null ? null : infoProvider?.GetTitle((eventObject.Type, eventObject.Number));

    /// <summary>Those that the description of an event of this kind names.</summary>
    public List<string>? ObjectNames(CalendarEvent? e, ISkyObjectsInfoProvider? infoProvider)
    {
        if (e?.Objects is not { Count: > 0 } objects)
            return null;
        var kind = e.Type.Kind();
        if (kind.IsMeeting || e.Type == CalendarEventType.AboveHorizon)
            return [.. objects.Select(ObjectName).Where(static name => !string.IsNullOrEmpty(name)).Select(static name => name!)];
        return kind.Story == null ? null : kind.Names switch { NamedObjects.None => null, NamedObjects.ButMoon => One(1), _ => One(0) };

        List<string>? One(int index) => index < objects.Count && ObjectName(objects[index]) is { Length: > 0 } name ? [name] : null;
    }

    public string? ReplaceObjects(string? phrase, CalendarEvent e) => ReplaceObjects(phrase, e.Objects);

    public string? ReplaceObjects(string? phrase, IReadOnlyList<CalendarEventObject>? eventObjects)
    {
        if (phrase == null || !phrase.Contains(AnyObject, StringComparison.Ordinal))
            return phrase;
        for (var i = 0; i < (eventObjects?.Count ?? 0) && phrase != null; i++)
            phrase = ReplaceObject(phrase, eventObjects![i], Template(i + 1));
        return phrase?.Contains(AnyObject, StringComparison.Ordinal) == false ? phrase : null;
    }

    public string? ReplaceObject(string? phrase, CalendarEventObject? eventObject, string template) =>
        phrase == null || !phrase.Contains(template, StringComparison.Ordinal) ? phrase
            : ObjectName(eventObject) is { Length: > 0 } name ? phrase.Replace(template, name)
            : null;

    public string? ReplaceType(string? phrase, CalendarEvent e) =>
        phrase == null || !phrase.Contains(TypeTemplate, StringComparison.Ordinal) ? phrase : Type(e) is { } type ? phrase.Replace(TypeTemplate, type) : null;

    /// <summary>"Comet" or "asteroid" for what comes near the Earth; null for all else.</summary>
    public string? Type(CalendarEvent e) => e.Type is CalendarEventType.ClosestApproach
        or CalendarEventType.FarthestApproach && e.Objects is [{ Type: SkyObjectType.Comet or SkyObjectType.Asteroid } first, ..]
        ? Localization.Localize(first.Type == SkyObjectType.Comet ? "OBJECT_COMET" : "OBJECT_ASTEROID", "astroterms") : null;

    /// <summary>The place of an object in a text, counted from 1.</summary>
    internal static string Template(int number) => $"{AnyObject}{number}}}";
}
