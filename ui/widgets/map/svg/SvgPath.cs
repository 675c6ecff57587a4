/*
 * Turns one shape element of a drawing into contours of cubic curves. Of picks the geometry by
 * element name: plain shapes go through AddLines or AddEllipse, path data goes through Follow, and
 * both build on MoveTo, LineTo, CurveTo and End. These share the open segment list, the start of
 * the contour and the current place, so the order of calls matters: a contour reaches the result
 * only through End. Quadratic curves and arcs are rewritten as cubic ones on the way.
 */
using System.Globalization;
using System.Numerics;
using System.Xml;

namespace Ostrel.Interface.Map;

/// <summary>Makes lines of curves of the shapes of a drawing.</summary>
internal sealed class SvgPath
{
    /// <summary>A handle that makes a quarter of a circle of a curve, as a share of the radius.</summary>
    private const float Quarter = 0.5522848f;

    private readonly List<SvgContour> _contours = [];
    /// <summary>
    /// Segments of the contour that is still open; End hands over this very list and starts a new
    /// one.
    /// </summary>
    private List<SvgSegment> _segments = [];
    /// <summary>
    /// Where the open contour began. Like the current place it is zero at first, so path data
    /// without a leading M starts there.
    /// </summary>
    private Vector2 _start;
    private Vector2 _place;

    /// <summary>Null for an element that isn't a shape.</summary>
    public static List<SvgContour>? Of(XmlReader xml)
    {
        var path = new SvgPath();
        switch (xml.LocalName)
        {
            case "path":
                path.Follow(xml.GetAttribute("d") ?? "");
                break;
            case "rect":
                var (corner, size) = (new Vector2(Value("x"), Value("y")), new Vector2(Value("width"), Value("height")));
                path.AddLines([corner, corner + new Vector2(size.X, 0), corner + size, corner + new Vector2(0, size.Y)], isClosed: true);
                break;
            case "circle":
                path.AddEllipse(new(Value("cx"), Value("cy")), new(Value("r")));
                break;
            case "ellipse":
                path.AddEllipse(new(Value("cx"), Value("cy")), new(Value("rx"), Value("ry")));
                break;
            case "line":
                path.AddLines([new(Value("x1"), Value("y1")), new(Value("x2"), Value("y2"))], isClosed: false);
                break;
            case "polyline" or "polygon":
                // Pairs up the numbers and drops an odd one at the end: "0,0 5,5 9" gives two
                // points.
                var numbers = SvgReader.Numbers(xml.GetAttribute("points"));
                path.AddLines([.. numbers.Chunk(2).Where(static it => it.Length == 2).Select(static it => new Vector2(it[0], it[1]))],
                    xml.LocalName == "polygon");
                break;
            default:
                return null;
        }
        // Path data may stop without Z, which leaves its last contour open. The other shapes have
        // ended theirs by now, so for them this adds nothing.
        path.End(isClosed: false);
        return path._contours;

        // A missing attribute counts as 0, while one that can't be read throws.
        float Value(string name) => xml.GetAttribute(name) is { } text ? SvgReader.Number(text) : 0;
    }

    private void MoveTo(Vector2 place)
    {
        End(isClosed: false);
        _start = _place = place;
    }

    private void LineTo(Vector2 place)
    {
        _segments.Add(new(_place, _place, place));
        _place = place;
    }

    private void CurveTo(Vector2 first, Vector2 second, Vector2 place)
    {
        _segments.Add(new(_place, first, second));
        _place = place;
    }

    private void End(bool isClosed)
    {
        // Without segments nothing is added, so a lone M or a second Z in a row leaves no contour.
        if (_segments.Count > 0)
        {
            // The last one only tells where the line ends.
            _segments.Add(new(_place, _place, isClosed ? _start : _place));
            _contours.Add(new(_segments, isClosed));
            // The contour keeps the old list, so clearing it instead of replacing it would empty
            // the contour.
            _segments = [];
        }
        // After Z drawing goes on from the start of the contour, even when no M follows.
        _place = _start;
    }

    private void AddLines(Vector2[] places, bool isClosed)
    {
        if (places.Length == 0)
            return;
        MoveTo(places[0]);
        foreach (var place in places.AsSpan(1))
            LineTo(place);
        End(isClosed);
    }

    /// <summary>
    /// Goes round in four quarters from the point at the right. With radius 10 around zero, the
    /// first runs from (10, 0) over the handles (10, 5.52) and (5.52, 10) to (0, 10).
    /// </summary>
    private void AddEllipse(Vector2 center, Vector2 radius)
    {
        var (x, y) = (new Vector2(radius.X, 0), new Vector2(0, radius.Y));
        MoveTo(center + x);
        foreach (var (from, to) in ((Vector2, Vector2)[])[(x, y), (y, -x), (-x, -y), (-y, x)])
            CurveTo(center + from + (to * Quarter), center + to + (from * Quarter), center + to);
        End(isClosed: true);
    }

    private void Follow(string data)
    {
        var reader = new Numbers(data);
        // The handle is what S and T mirror: the second one of the curve just before, or the
        // middle of a quadratic one, in absolute units. After a command that draws no such curve
        // it is null.
        var (command, handle) = ('\0', (Vector2?)null);
        while (reader.Next(ref command))
        {
            var isRelative = char.IsAsciiLetterLower(command);
            // Taken before the command moves the place, so that all points of a relative curve
            // count from its beginning.
            var origin = isRelative ? _place : Vector2.Zero;
            var next = (Vector2?)null;
            switch (char.ToUpperInvariant(command))
            {
                case 'M':
                    MoveTo(origin + reader.Point());
                    // Further points are joined to it.
                    command = isRelative ? 'l' : 'L';
                    break;
                case 'L':
                    LineTo(origin + reader.Point());
                    break;
                case 'H':
                    LineTo(new(origin.X + reader.One(), _place.Y));
                    break;
                case 'V':
                    LineTo(new(_place.X, origin.Y + reader.One()));
                    break;
                case 'C':
                    var first = origin + reader.Point();
                    next = origin + reader.Point();
                    CurveTo(first, next.Value, origin + reader.Point());
                    break;
                case 'S':
                    // Mirrors the handle at the current place: (8, 3) seen from (10, 0) gives (12,
                    // -3). Without a handle the place itself serves.
                    var mirrored = (2 * _place) - (handle ?? _place);
                    next = origin + reader.Point();
                    CurveTo(mirrored, next.Value, origin + reader.Point());
                    break;
                case 'Q' or 'T':
                    var middle = char.ToUpperInvariant(command) == 'Q' ? origin + reader.Point() : (2 * _place) - (handle ?? _place);
                    var end = origin + reader.Point();
                    // The cubic handles lie two thirds of the way to the middle: from (0, 0) over
                    // (3, 3) to (6, 0) they are (2, 2) and (4, 2).
                    CurveTo(Vector2.Lerp(_place, middle, 2 / 3f), Vector2.Lerp(end, middle, 2 / 3f), end);
                    next = middle;
                    break;
                case 'A':
                    // A tuple is filled from left to right, which must stay the order of the
                    // numbers in the data.
                    var (radius, angle, isLarge, isSweep) = (reader.Point(), reader.One(), reader.Flag(), reader.Flag());
                    ArcTo(radius, float.DegreesToRadians(angle), isLarge, isSweep, origin + reader.Point());
                    break;
                case 'Z':
                    End(isClosed: true);
                    break;
                default:
                    throw new FormatException($"\"{command}\" is no command of a path");
            }
            handle = next;
        }
    }

    /// <summary>
    /// Maps the ellipse to a unit circle, finds the centre and the angles there, and maps the
    /// resulting curves back.
    /// </summary>
    private void ArcTo(Vector2 radius, float tilt, bool isLarge, bool isSweep, Vector2 end)
    {
        radius = Vector2.Abs(radius);
        // These cases would divide by zero below: by the radius, or by the distance between the
        // ends.
        if (radius.X == 0 || radius.Y == 0 || end == _place)
        {
            LineTo(end);
            return;
        }
        // On the unit circle both ends are known, and the centre lies off the middle between them.
        var toCircle = Matrix3x2.CreateRotation(-tilt) * Matrix3x2.CreateScale(Vector2.One / radius);
        var (a, b) = (Vector2.Transform(_place, toCircle), Vector2.Transform(end, toCircle));
        var half = Vector2.Distance(a, b) / 2;
        // Radius 5 from (0, 0) to (20, 0) gives a half of 2, so the radius becomes 10 and the
        // centre falls midway between the ends.
        if (half > 1)
        {
            // Too small for its ends, it grows until it reaches them.
            radius *= half;
            toCircle = Matrix3x2.CreateRotation(-tilt) * Matrix3x2.CreateScale(Vector2.One / radius);
            (a, b, half) = (Vector2.Transform(_place, toCircle), Vector2.Transform(end, toCircle), 1);
        }
        // A vector of length 1, square to the line between the ends. For a = (0, 0) and b = (1,
        // 1), with a small arc and the sweep flag set, the centre becomes (0, 1) and the turn a
        // quarter, from -90 to 0 degrees.
        var across = new Vector2(a.Y - b.Y, b.X - a.X) / (2 * half);
        var center = ((a + b) / 2) + (across * MathF.Sqrt(Math.Max(0, 1 - (half * half))) * (isLarge == isSweep ? -1 : 1));
        var from = MathF.Atan2(a.Y - center.Y, a.X - center.X);
        var turn = MathF.Atan2(b.Y - center.Y, b.X - center.X) - from;
        // The difference of two angles may run the wrong way round. From 170 to -170 degrees it is
        // -340, which a sweep turns into 20.
        if (isSweep && turn < 0)
            turn += MathF.Tau;
        else if (!isSweep && turn > 0)
            turn -= MathF.Tau;

        Matrix3x2.Invert(toCircle, out var back);
        // No piece exceeds a quarter turn, so 200 degrees make three.
        var pieces = (int)MathF.Ceiling(MathF.Abs(turn) / (MathF.PI / 2));
        var step = turn / pieces;
        // For a quarter turn this gives 0.5523, the same share as for an ellipse. A negative step
        // makes it negative, which points the handles the other way.
        var reach = 4 / 3f * MathF.Tan(step / 4);
        for (var i = 0; i < pieces; i++)
        {
            var (begin, stop) = (from + (i * step), from + ((i + 1) * step));
            Vector2 p = new(MathF.Cos(begin), MathF.Sin(begin)), q = new(MathF.Cos(stop), MathF.Sin(stop));
            // The last piece takes the given end itself, so that rounding doesn't shift the place
            // from which the next command starts.
            CurveTo(Vector2.Transform(center + p + (reach * new Vector2(-p.Y, p.X)), back),
                Vector2.Transform(center + q - (reach * new Vector2(-q.Y, q.X)), back),
                i == pieces - 1 ? end : Vector2.Transform(center + q, back));
        }
    }

    /// <summary>Commands and numbers one after the other; signs and points may part them.</summary>
    private ref struct Numbers(string data)
    {
        private int _at;

        /// <summary>False at the end. Without a new command the last one goes on.</summary>
        public bool Next(ref char command)
        {
            Skip();
            if (_at >= data.Length)
                return false;
            // Z reads no number, so repeating it would never move on in the text; numbers after it
            // are refused for that reason.
            if (char.IsAsciiLetter(data[_at]))
                command = data[_at++];
            else if (command is '\0' or 'Z' or 'z')
                throw new FormatException("a path has numbers without a command");
            return true;
        }

        public Vector2 Point() => new(One(), One());

        /// <summary>A single digit, behind which the next number may follow at once.</summary>
        public bool Flag()
        {
            Skip();
            // Takes one character only: "0110" is read as the flags 0 and 1, and then the number
            // 10.
            return _at < data.Length && data[_at++] is var digit && digit is '0' or '1' ? digit == '1' : throw new FormatException("a path lacks a flag");
        }

        public float One()
        {
            Skip();
            var (start, hasPoint, hasPower) = (_at, false, false);
            for (; _at < data.Length; _at++)
            {
                var sign = data[_at];
                // A sign belongs to the number only at its start or right behind the exponent
                // letter, so "10-5" is 10 and -5, while "1e-3" is one number. A second point also
                // begins a new one: ".5.5" is twice 0.5.
                if (char.IsAsciiDigit(sign) || (sign is '-' or '+' && (_at == start || data[_at - 1] is 'e' or 'E')))
                    continue;
                if (sign == '.' && !hasPoint && !hasPower)
                    hasPoint = true;
                else if (sign is 'e' or 'E' && !hasPower && _at > start)
                    hasPower = true;
                else
                    break;
            }
            // An empty stretch fails to parse, and a number too large for a float is refused as
            // not finite.
            return float.TryParse(data.AsSpan(start, _at - start), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
                ? number
                : throw new FormatException("a path lacks a number");
        }

        private void Skip()
        {
            while (_at < data.Length && (data[_at] == ',' || char.IsWhiteSpace(data[_at])))
                _at++;
        }
    }
}
