namespace Ostrel.Sky;

/// <summary>One picture of a composite icon.</summary>
/// <param name="Href">File of the picture, or "replace" for the icon of the object that the event is about.</param>
/// <param name="X">From the left edge of the canvas.</param>
/// <param name="Y">From its top edge, downwards.</param>
/// <param name="Turn">Radians, to the left.</param>
public sealed record IconComponentInfo(float Width, float Height, string Href, float X, float Y, float Turn = 0);
