using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>Finds the layout of an event's icon and reads it. Where either fails the event has none.</summary>
public sealed class IconInfoProvider : IIconInfoProvider
{
    /// <summary>Stands in a layout for the Moon as it looks on the day of the event.</summary>
    public const string MoonOfTheDay = "moon";

    /// <summary>So many pictures show it from one new Moon to the next.</summary>
    public const int MoonPictures = 16;

    /// <summary>So many show a partial eclipse, from nearly nothing to nearly all.</summary>
    public const int EclipsePictures = 12;

    private const string Folder = "Icons/";
    private const float LargestSize = 10000;

    private readonly ISkyObjectsInfoProvider? _infoProvider = ServiceInitializer.Instance<ISkyObjectsInfoProvider>();

    public IconInfo? GetIconInfo(CalendarEvent? calendarEvent, IObjects? objects, SkyParams? place = null)
    {
        if (calendarEvent?.Objects is not { Count: > 0 } its || its.Contains(null!))
            return null;
        var look = EventLook.Of(calendarEvent, objects, place);
        var seen = look.Type == calendarEvent.Type ? calendarEvent : new CalendarEvent(look.Type, calendarEvent.StartDate, calendarEvent.EndDate, its);
        if (PathToSVG(seen, objects, out var savedObject) is not { } path)
            return null;
        if (LoadSVG(path) is not { } layout || ParseSVG(layout) is not { } info)
            return null;
        info.SavedObject = savedObject;
        var moon = MoonPicture(MoonObjectCalculator.AgeDegrees(calendarEvent.StartDate) * MoonPictures / 360);
        for (var i = 0; i < info.NumberOfImages; i++)
        {
            var part = info.Images![i];
            if (part.Href == MoonOfTheDay)
                info.Images[i] = part with { Href = $"Events/{moon}.png", Turn = (float)look.MoonAngle };
            else if (look.Type.IsLunarEclipse())
            {
                var picture = look.Covered == null ? part.Href : $"Events/{MoonPicture(MoonPictures / 2)}.png";
                info.Images[i] = part with { Href = picture, Turn = (float)look.MoonAngle };
            }
        }

        // The Sun looks alike from all sides. On the Moon, which leans by itself, the shadow lies as a picture of its own.
        if (look.Covered is { } share && info.Images is [var whole, ..])
        {
            if (look.Type.IsSolarEclipse())
                info.Images.Clear();
            info.Images.Add(whole with { Href = $"Events/{EclipsePicture(look.Type, share)}.png", Turn = (float)look.BiteAngle });
        }
        return info;
    }

    /// <summary>The name of a picture of a partial eclipse: of the Sun that is covered from above, or of such a shadow on the Moon.</summary>
    /// <param name="covered">From 0 to 1.</param>
    public static string EclipsePicture(CalendarEventType type, double covered) =>
        string.Create(CultureInfo.InvariantCulture, $"{type}{Math.Clamp((int)(covered * EclipsePictures), 0, EclipsePictures - 1):00}");

    /// <summary>The name of a picture of the Moon.</summary>
    /// <param name="step">0 when it is new; the nearest picture is taken.</param>
    public static string MoonPicture(double step) =>
        string.Create(CultureInfo.InvariantCulture, $"Moon{(((int)Math.Round(step) % MoonPictures) + MoonPictures) % MoonPictures:00}");

    /// <param name="savedObject">Its own icon belongs into the drawing.</param>
    public string? PathToSVG(CalendarEvent calendarEvent, IObjects? objects, out SkyObject? savedObject)
    {
        savedObject = null;
        var its = calendarEvent.Objects ?? [];
        string name;
        if (calendarEvent.Type.IsOfMeteors())
        {
            var shower = objects == null ? null : its[0].GetSkyObject(objects);
            if (shower == null && objects != null)
                return null;
            name = EventIconName.OfMeteorShower(calendarEvent.Type == CalendarEventType.MeteorShowerPeak, (shower as Meteor)?.Rating);
        }
        else
        {
            (name, var saved) =
                EventIconName.Of(calendarEvent.Type, its.ConvertAll(it => new EventIconName.Participant(it, _infoProvider?.GetMainTag((it.Type, it.Number)))));
            if (saved != null && (objects == null || (savedObject = saved.GetSkyObject(objects)) == null))
                return null;
        }
        return PlainName.Is(name) ? Folder + name : null;
    }

    public XDocument? LoadSVG(string? path)
    {
        try
        {
            var text = (path == null ? null : Resources.Load<string>(path)) ?? throw new FileNotFoundException("there is no such layout");

            // Nothing but what stands in the file: no entities, no files from elsewhere.
            using var reader = XmlReader.Create(new StringReader(text), new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null });
            return XDocument.Load(reader);
        }
        catch (Exception e) when (e is XmlException or IOException)
        {
            Log.Error($"SVGConverter.LoadSVG(): can't load svg: {e.Message}\npath: {path ?? "NULL"})");
            return null;
        }
    }

    public IconInfo? ParseSVG(XDocument data)
    {
        try
        {
            if (data.Root is not { HasElements: true } root)
                return null;
            XNamespace svg = Declared("svg"), xlink = Declared("xlink");
            var (width, height) = (Size(root, "width"), Size(root, "height"));
            var images = root.Elements(svg + "image").Select(it =>
                new IconComponentInfo(Number(it, "width"), Number(it, "height"),
                    GetAttribute(it, (xlink + "href").ToString(), isNumber: false), Number(it, "x"), Number(it, "y")));
            return new(width, height, [.. images]);

            string Declared(string prefix) =>
                root.Attribute(XNamespace.Xmlns + prefix)?.Value ?? throw new FormatException($"the prefix {prefix} isn't declared");
        }
        catch (FormatException e)
        {
            Log.Error($"SVGConverter.ParseSVG(): can't parse svg: {e.Message}");
            return null;
        }
    }

    /// <summary>"0" or nothing where it is missing.</summary>
    public string GetAttribute(XElement element, string name, bool isNumber) => element.Attribute(name)?.Value ?? (isNumber ? "0" : "");

    private float Number(XElement element, string name)
    {
        var number = float.Parse(GetAttribute(element, name, isNumber: true), NumberStyles.Float, CultureInfo.InvariantCulture);
        return float.IsFinite(number) ? number : throw new FormatException($"{name} is {number}");
    }

    private float Size(XElement element, string name) =>
        Number(element, name) is > 0 and < LargestSize and var size ? size : throw new FormatException($"it has no {name}");
}
