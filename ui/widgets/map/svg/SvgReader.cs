/*
 * Reads the text of a drawing into a tree of nodes with shapes and transforms. Read checks the
 * root, takes the viewport from it and starts ReadNode, which calls itself for groups and shapes,
 * while SkipElement passes over other elements. All of them move one shared forward-only reader,
 * so each must leave it at the end of its own element. Paint carries colours and line settings
 * down the tree, and the count of shapes is passed by reference through the whole recursion.
 * Failures of the XML reader come out as FormatException.
 */
using System.Globalization;
using System.Xml;

namespace Ostrel.Interface.Map;

/// <summary>Reads vector drawings, also foreign ones: the shapes with plain colours, and nothing that leads out of the text.</summary>
public static class SvgReader
{
    // A drawing of a map has some hundred kilobytes and two levels.
    private const int LargestText = 8_000_000;
    /// <summary>
    /// Limits the recursion of ReadNode, since an overflow of the stack can't be caught. The root
    /// has depth 0.
    /// </summary>
    private const int DeepestNode = 32;
    private const int MostShapes = 20_000;

    private static readonly XmlReaderSettings _settings = new()
    {
        DtdProcessing = DtdProcessing.Prohibit,
        XmlResolver = null,
        MaxCharactersInDocument = LargestText,
        IgnoreComments = true,
        IgnoreProcessingInstructions = true,
        IgnoreWhitespace = true,
    };

    /// <exception cref="FormatException">It can't be read, is too large, or names something outside; the message tells.</exception>
    public static SvgScene Read(string text)
    {
        try
        {
            using var xml = XmlReader.Create(new StringReader(text), _settings);
            // Only the local name counts, so a prefix or another namespace makes no difference.
            if (xml.MoveToContent() != XmlNodeType.Element || xml.LocalName != "svg")
                throw new FormatException("it is no drawing");
            var viewport = Viewport(xml);
            var shapes = 0;
            return new(ReadNode(xml, new Paint(xml, default), 0, ref shapes), viewport);
        }
        catch (XmlException e)
        {
            throw new FormatException(e.Message, e);
        }
    }

    /// <summary>
    /// No text gives an empty array; a single part that isn't a number makes the whole call throw.
    /// </summary>
    internal static float[] Numbers(string? text) =>
        [.. (text ?? "").Split([' ', ',', '\t', '\n', '\r'], StringSplitOptions.RemoveEmptyEntries).Select(Number)];

    /// <summary>
    /// Cuts those characters off the end in whatever order: "12px" gives 12, while "3em" throws.
    /// </summary>
    internal static float Number(string text) =>
        float.TryParse(text.AsSpan().TrimEnd("px% "), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
            ? number
            : throw new FormatException($"\"{text}\" is no number");

    private static Rect Viewport(XmlReader xml)
    {
        // Matches exactly four numbers with a positive width and height. Otherwise width and
        // height of the element are needed, and the origin is zero: "300px" and "200" give (0, 0,
        // 300, 200).
        if (Numbers(xml.GetAttribute("viewBox")) is [var x, var y, > 0 and var width, > 0 and var height])
            return new(x, y, width, height);
        return new(0, 0, Length("width"), Length("height"));

        float Length(string name) =>
            xml.GetAttribute(name) is { } text && Number(text) is > 0 and var length ? length : throw new FormatException($"it has no {name}");
    }

    /// <summary>The element on which the reader stands, with all below it.</summary>
    private static SvgNode ReadNode(XmlReader xml, in Paint paint, int depth, ref int shapes)
    {
        if (depth > DeepestNode)
            throw new FormatException($"its groups are nested more than {DeepestNode} times");
        var node = new SvgNode(SvgTransform.Parse(xml.GetAttribute("transform")), [], []);
        // Null for a group and empty for a path that draws nothing; neither counts as a shape.
        if (SvgPath.Of(xml) is { Count: > 0 } contours)
        {
            if (++shapes > MostShapes)
                throw new FormatException($"it has more than {MostShapes} shapes");
            node.Shapes.Add(paint.Apply(contours));
        }
        // An element without an end tag must return here, or the loop would read its siblings as
        // children and use up the end tag of its parent.
        if (xml.IsEmptyElement)
            return node;
        // Each child leaves the reader on its own end tag, or on itself if it is empty, so the
        // next Read goes to its sibling and the first end tag seen here is the node's own.
        while (xml.Read() && xml.NodeType != XmlNodeType.EndElement)
        {
            if (xml.NodeType != XmlNodeType.Element)
                continue;
            CheckReferences(xml);
            if (xml.LocalName is "g" or "a" or "svg" or "path" or "rect" or "circle" or "ellipse" or "line" or "polyline" or "polygon")
                node.Children.Add(ReadNode(xml, new Paint(xml, paint), depth + 1, ref shapes));
            else
                SkipElement(xml);
        }
        return node;
    }

    private static void SkipElement(XmlReader xml)
    {
        if (xml.IsEmptyElement)
            return;
        // Counts open elements instead of calling itself, so the depth limit doesn't apply here.
        // Empty elements add nothing, as no end tag will take them off again.
        for (var depth = 1; depth > 0 && xml.Read();)
        {
            if (xml.NodeType == XmlNodeType.Element)
                CheckReferences(xml);
            depth += xml.NodeType == XmlNodeType.EndElement ? -1 : xml is { NodeType: XmlNodeType.Element, IsEmptyElement: false } ? 1 : 0;
        }
    }

    private static void CheckReferences(XmlReader xml)
    {
        for (var isOne = xml.MoveToFirstAttribute(); isOne; isOne = xml.MoveToNextAttribute())
        {
            var value = xml.Value.AsSpan().Trim();
            // The local name leaves out the prefix, so "xlink:href" is held to the same rule as
            // "href". A name within the drawing, such as "#a", passes.
            if (xml.LocalName == "href" && value.Length > 0 && value[0] != '#')
                throw new FormatException($"it names \"{value[..Math.Min(value.Length, 80)]}\"");
            var url = value.IndexOf("url(", StringComparison.OrdinalIgnoreCase);
            if (url >= 0 && value[(url + 4)..].TrimStart("'\" ") is not ['#', ..])
                throw new FormatException($"it names \"{value[..Math.Min(value.Length, 80)]}\"");
        }
        // Back from the attributes to the element, since callers go on to ask for its name and
        // whether it is empty.
        xml.MoveToElement();
    }

    /// <summary>What a shape takes from itself, or else from the groups around it.</summary>
    private readonly struct Paint
    {
        private readonly string? _fill, _stroke, _fillRule, _width, _dashes, _effect;
        private readonly float _opacity = 1, _fillOpacity = 1, _strokeOpacity = 1;

        public Paint(XmlReader xml, in Paint above)
        {
            // Splits at the first colon only, so a value may contain more of them. A lookup
            // accepts a name that is given twice, where a dictionary would throw.
            var style = (xml.GetAttribute("style") ?? "").Split(';').Select(static it => it.Split(':', 2)).Where(static it => it.Length == 2)
                .ToLookup(static it => it[0].Trim(), static it => it[1].Trim());
            // Style goes before the attribute, and its last entry wins: style "fill:red;fill:blue"
            // with fill "green" gives blue.
            string? Text(string name) => style[name].LastOrDefault() ?? xml.GetAttribute(name);
            (_fill, _stroke, _fillRule) = (Text("fill") ?? above._fill, Text("stroke") ?? above._stroke, Text("fill-rule") ?? above._fillRule);
            (_width, _dashes, _effect) =
                (Text("stroke-width") ?? above._width, Text("stroke-dasharray") ?? above._dashes, Text("vector-effect") ?? above._effect);
            // In a default value all are 0.
            var isTop = above._opacity == 0;
            // Opacity multiplies down the tree, so 0.5 within 0.5 gives 0.25. The opacities of
            // fill and stroke are replaced by the nearest element that sets them.
            _opacity = (isTop ? 1 : above._opacity) * Share(Text("opacity"), 1);
            _fillOpacity = Share(Text("fill-opacity"), isTop ? 1 : above._fillOpacity);
            _strokeOpacity = Share(Text("stroke-opacity"), isTop ? 1 : above._strokeOpacity);
        }

        /// <summary>
        /// Texts are parsed only here, so a bad stroke width on a group without shapes goes
        /// unnoticed. Dashes that add up to nothing, such as "0 0", become a whole line.
        /// </summary>
        public SvgShape Apply(List<SvgContour> contours) => new(contours, SvgColor.Parse(_fill ?? "black", _opacity * _fillOpacity), _fillRule == "evenodd",
            SvgColor.Parse(_stroke, _opacity * _strokeOpacity), _width == null ? 1 : Number(_width), _effect == "non-scaling-stroke",
            _dashes is null or "none" || Numbers(_dashes) is var dashes && dashes.Sum() <= 0 ? [] : dashes);

        // Nothing is as good as invisible, and keeps 0 for a value that was never set.
        private static float Share(string? text, float usual) => text == null ? usual : Math.Clamp(Number(text), 0.001f, 1);
    }
}
