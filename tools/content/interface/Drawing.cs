/*
 * Reads an SVG file and paints the shapes directly under its root, in their order, onto a canvas
 * the caller gives. Load keeps the root, which lends its fill and stroke attributes to shapes that
 * have none; Draw makes a path of each child with Shape and gets its paint through Text and
 * Number. Draw changes nothing in the drawing and puts the canvas's matrix and clip back at its
 * end, so one drawing can be painted again at other scales.
 */
using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>A vector drawing of paths, rectangles and circles. Only its shapes count, in white, unless its colours are asked for.</summary>
/// <remarks>"data-blur" on a shape softens it by so many units, for shadows.</remarks>
internal sealed class Drawing
{
    private readonly XElement _root;

    /// <summary>
    /// A missing size counts as 0 and a fraction is cut off; a unit, as in "24px", makes the
    /// parsing throw.
    /// </summary>
    private Drawing(XElement root)
    {
        _root = root;
        (Width, Height) = ((int)Number(root, "width"), (int)Number(root, "height"));
    }

    public int Width { get; }
    public int Height { get; }

    public static Drawing Load(string file) => new(XDocument.Load(file).Root!);

    public void Draw(SKCanvas canvas, float left, float top, bool inColours = false)
    {
        canvas.Save();
        canvas.Translate(left, top);
        canvas.ClipRect(new SKRect(0, 0, Width, Height));
        foreach (var element in _root.Elements())
        {
            using var path = Shape(element);
            using var paint = new SKPaint { Color = Paint("fill"), IsAntialias = true };
            using var blur = Number(element, "data-blur") is > 0 and var sigma ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, sigma) : null;
            paint.MaskFilter = blur;
            // A shape with no fill here or on the root is still filled, while one with no stroke
            // gets none, as SVG has it.
            if (Text(element, "fill") != "none")
                canvas.DrawPath(path, paint);
            if (Text(element, "stroke") is null or "none")
                continue;
            paint.Color = Paint("stroke");
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = Number(element, "stroke-width", 1);
            paint.StrokeCap = Text(element, "stroke-linecap") == "round" ? SKStrokeCap.Round : SKStrokeCap.Butt;
            paint.StrokeJoin = Text(element, "stroke-linejoin") == "round" ? SKStrokeJoin.Round : SKStrokeJoin.Miter;
            canvas.DrawPath(path, paint);

            // A colour that cannot be parsed, such as "currentColor", turns white. Opacity
            // replaces the colour's own alpha: 0.5 gives 127.
            SKColor Paint(string name) =>
                (inColours && SKColor.TryParse(Text(element, name), out var color) ? color : SKColors.White)
                    .WithAlpha((byte)(255 * Number(element, "opacity", 1)));
        }

        canvas.Restore();
    }

    private SKPath Shape(XElement element)
    {
        if (element.Name.LocalName == "path")
            return SKPath.ParseSvgPathData(Text(element, "d"));
        using var path = new SKPathBuilder();
        switch (element.Name.LocalName)
        {
            case "circle":
                path.AddCircle(Number(element, "cx"), Number(element, "cy"), Number(element, "r"));
                break;
            case "rect":
                var (x, y, radius) = (Number(element, "x"), Number(element, "y"), Number(element, "rx"));
                path.AddRoundRect(new SKRect(x, y, x + Number(element, "width"), y + Number(element, "height")), radius, radius);
                break;
            // Groups and titles end up here too, so drawings must be flat.
            default:
                throw new StepException($"Drawings of the interface know no <{element.Name.LocalName}>");
        }

        // Detach takes the path out of the builder, which is disposed here; the caller disposes
        // the path.
        return path.Detach();
    }

    /// <summary>An attribute of the shape, or of the whole drawing where shapes inherit it.</summary>
    private string? Text(XElement element, string name) =>
        element.Attribute(name)?.Value ?? (name.StartsWith("stroke", StringComparison.Ordinal) || name == "fill" ? _root.Attribute(name)?.Value : null);

    private float Number(XElement element, string name, float usual = 0) =>
        Text(element, name) is { } text ? float.Parse(text, CultureInfo.InvariantCulture) : usual;
}
