namespace Ostrel.Sky;

/// <summary>What a tap may have meant.</summary>
/// <param name="Obj">The object.</param>
/// <param name="Distance">Pixels from the tap to its edge: 0 on a disc, below 0 inside a figure or a deep-sky object.</param>
/// <param name="Depth">Squared distance from the observer; of two under the finger the nearer one counts.</param>
public sealed record SearchSelectionObject(SkyObject Obj, float Distance, float Depth);
