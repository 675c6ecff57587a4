namespace Ostrel.Sky.Media;

/// <summary>The pictures that belong to objects and events.</summary>
public interface ISkyMediaProvider
{
    /// <summary>Which pictures of objects are asked for, in this order.</summary>
    SkyObjectMediaType[] SkyObjectMediaTypes { get; set; }
    CalendarEventMediaType[] CalendarEventMediaTypes { get; set; }
}
