/*
 * Multiplies a list of SVG transforms into one matrix, cutting the text at each closing bracket
 * and reading the numbers with SvgReader.
 */
using System.Numerics;

namespace Ostrel.Interface.Map;

internal static class SvgTransform
{
    /// <summary>"translate(1 2) scale(3)": the last one acts first.</summary>
    public static Matrix3x2 Parse(string? text)
    {
        // Stays as it is for a missing or empty text.
        var whole = Matrix3x2.Identity;
        foreach (var part in (text ?? "").Split(')', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var open = part.IndexOf('(');
            if (open < 0)
                throw new FormatException($"\"{text}\" is no transform");
            // The left factor acts first on a point, so each new part goes to the left. With
            // "translate(1 2) scale(3)" the point (1, 1) becomes (3, 3) and then (4, 5). Trimming
            // removes a comma left between two parts.
            whole = One(part[..open].Trim(' ', ','), SvgReader.Numbers(part[(open + 1)..])) * whole;
        }
        return whole;
    }

    /// <summary>
    /// The name and the count of numbers must both match, so "scale" with three numbers throws.
    /// </summary>
    private static Matrix3x2 One(string name, float[] values) => (name, values) switch
    {
        ("matrix", [var a, var b, var c, var d, var e, var f]) => new(a, b, c, d, e, f),
        ("translate", [var x]) => Matrix3x2.CreateTranslation(x, 0),
        ("translate", [var x, var y]) => Matrix3x2.CreateTranslation(x, y),
        ("scale", [var both]) => Matrix3x2.CreateScale(both),
        ("scale", [var x, var y]) => Matrix3x2.CreateScale(x, y),
        ("rotate", [var angle]) => Matrix3x2.CreateRotation(float.DegreesToRadians(angle)),
        ("rotate", [var angle, var x, var y]) => Matrix3x2.CreateRotation(float.DegreesToRadians(angle), new(x, y)),
        ("skewX", [var angle]) => Matrix3x2.CreateSkew(float.DegreesToRadians(angle), 0),
        ("skewY", [var angle]) => Matrix3x2.CreateSkew(0, float.DegreesToRadians(angle)),
        _ => throw new FormatException($"\"{name}\" is no transform of {values.Length} numbers"),
    };
}
