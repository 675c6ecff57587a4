using System.Globalization;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>Which drawing shows an event: by its kind, and by the bodies that take part.</summary>
public static class EventIconName
{
    private const int UsualRating = 3;

    /// <param name="MainTag">Names the object in texts and pictures.</param>
    public readonly record struct Participant(CalendarEventObject Object, string? MainTag);

    /// <returns>The drawing's name, and the object that it leaves room for.</returns>
    public static (string Name, CalendarEventObject? Saved) Of(CalendarEventType type, IReadOnlyList<Participant> objects)
    {
        var drawing = type.Kind().Drawing;
        var name = drawing.ToString();
        return drawing switch
        {
            CalendarEventType.Conjunction => Conjunction(name, objects),
            CalendarEventType.MoonCloseToPlanet => MoonCloseToPlanet(name, objects),
            CalendarEventType.ClosestApproach or CalendarEventType.CloseApproach or CalendarEventType.SolarConjunction
                or CalendarEventType.SuperiorSolarConjunction or CalendarEventType.InferiorSolarConjunction
                    or CalendarEventType.Elongation or CalendarEventType.Opposition
                or CalendarEventType.Perihelion or CalendarEventType.Aphelion or CalendarEventType.DSOWellPlaced => Encounter(name, drawing, objects),
            _ => (name, null),
        };
    }

    /// <param name="rating">0 to 5; null where the shower isn't known.</param>
    public static string OfMeteorShower(bool isPeak, int? rating) =>
        string.Create(CultureInfo.InvariantCulture, $"MeteorShowerC{(rating ?? UsualRating) + 1}{(isPeak && rating != null ? "_peak" : "")}");

    private static (string, CalendarEventObject?) Conjunction(string name, IReadOnlyList<Participant> objects)
    {
        var moons = objects.Where(it => it.Object == CalendarEventObject.Moon).ToList();
        if (moons.Count == 0)
            return (name, null);
        var others = objects.Where(it => it.Object != CalendarEventObject.Moon).ToList();
        return (name + string.Concat(moons.Select(it => it.MainTag)) + string.Concat(others.Select(Tag)), others.LastOrDefault().Object);
    }

    private static (string, CalendarEventObject?) MoonCloseToPlanet(string name, IReadOnlyList<Participant> objects)
    {
        var others = objects.Where(it => it.Object != CalendarEventObject.Moon).ToList();
        return objects.Count > 2 && others.Count > 1 ? (name + others[0].MainTag + others[1].Object.Type, others[1].Object)
            : (name + string.Concat(others.Select(Tag)), others.LastOrDefault().Object);
    }

    /// <summary>All of these are drawn alike, each with its own picture.</summary>
    private static string? Tag(Participant it) =>
        it.Object.Type is SkyObjectType.Star or SkyObjectType.Constellation or SkyObjectType.DeepSpace ? it.Object.Type.ToString() : it.MainTag;

    private static (string, CalendarEventObject?) Encounter(string name, CalendarEventType type, IReadOnlyList<Participant> objects)
    {
        var isApproach = type == CalendarEventType.ClosestApproach;
        CalendarEventObject? saved = null;
        if (isApproach && objects.Count == 1)
            name += nameof(CalendarEventObject.Earth);
        foreach (var (it, mainTag) in objects)
        {
            if (it.Type != SkyObjectType.Planet)
            {
                saved = it;
                name += it.Type == SkyObjectType.DeepSpace ? "" : it.Type.ToString();
            }
            else if ((it != CalendarEventObject.Earth || type is CalendarEventType.Perihelion or CalendarEventType.Aphelion)
                && (isApproach || (it != CalendarEventObject.Sun && it != CalendarEventObject.Moon)))
                name += mainTag;
        }
        return (name, saved);
    }
}
