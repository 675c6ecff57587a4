using System.Numerics;

namespace Ostrel.Interface.Map;

/// <summary>A vector drawing: its elements as a tree, in the units of the viewport, y downwards.</summary>
public sealed record SvgScene(SvgNode Root, Rect Viewport);

/// <param name="Transform">From the node's own space to that of its parent.</param>
public sealed record SvgNode(Matrix3x2 Transform, List<SvgShape> Shapes, List<SvgNode> Children);

/// <param name="Fill">None for lines only.</param>
/// <param name="IsEvenOdd">What is enclosed twice is outside.</param>
/// <param name="Stroke">None without an outline.</param>
/// <param name="StrokeWidth">In units, or in pixels whatever the zoom.</param>
/// <param name="Dashes">Lengths of strokes and gaps in turn, in units; empty for a whole line.</param>
public sealed record SvgShape(List<SvgContour> Contours, Color? Fill, bool IsEvenOdd, Color? Stroke, float StrokeWidth, bool IsWidthInPixels, float[] Dashes);

/// <summary>A line of cubic curves. Each one has its beginning and its two handles; it ends where the next one begins.</summary>
public sealed record SvgContour(List<SvgSegment> Segments, bool IsClosed);

/// <summary>A straight piece has each handle on its end.</summary>
public record struct SvgSegment(Vector2 P0, Vector2 P1, Vector2 P2);
