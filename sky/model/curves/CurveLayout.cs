namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>What of the clock and the view decides where a curve has its copies and their dates: laid out by the same again, it looks the same.</summary>
/// <param name="Jd">The clock.</param>
/// <param name="Scale">Pixels for a tangent of 1.</param>
/// <param name="CopySize">Pixels of a copy of the body, or of a date on a line.</param>
/// <param name="IsLine">The body is too faint for copies.</param>
/// <param name="Marked">The seconds of copies that have their dates before others get theirs; there isn't room for all.</param>
public readonly record struct CurveLayout(double Jd, double Scale, double CopySize, bool IsLine, IReadOnlyList<long>? Marked = null);
