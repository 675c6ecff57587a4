using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Content;

/// <summary>Where a planet is seen to vanish behind the Moon, and to come out again.</summary>
internal static class OccultationZones
{
    /// <summary>Dates are TDB. Areas in the dark, outlines of all that see it, and the lines on which the planet only grazes the Moon.</summary>
    public static IEnumerable<Zone> Of(double begin, double end, int planet)
    {
        var sky = new GroundSky(begin, end, planet);
        // It is the largest, and the coasts have to show through.
        var both = new Zone("Occultation_Grazing", ZoneLook.Area, Find(it => Math.Min(it.Depth, Math.Min(it.InInDark, it.OutInDark)))) { Opacity = 0.35 };
        yield return new("Occultation_ReappearanceLine", ZoneLook.Area, Find(it => Math.Min(it.Depth, it.OutInDark))) { Inner = both };
        yield return new("Occultation_DisappearanceLine", ZoneLook.Area, Find(it => Math.Min(it.Depth, it.InInDark))) { Inner = both };
        yield return both;
        yield return new("Occultation_ReappearanceLine", ZoneLook.Dashes, Open(Find(it => Math.Min(it.Depth, it.Out)), static _ => true));
        yield return new("Occultation_DisappearanceLine", ZoneLook.Dashes, Open(Find(it => Math.Min(it.Depth, it.In)), static _ => true));
        yield return new("Occultation_Grazing", ZoneLook.Line, Open(Find(static it => it.Depth), place => Look(sky, planet, place.X, place.Y).In > 0));

        List<List<(double X, double Y)>> Find(Func<OccultationSight, double> value) => new Contours((x, y) => value(Look(sky, planet, x, y))).Find();
    }

    public static OccultationSight Look(GroundSky sky, int planet, double x, double y)
    {
        var spot = GroundSky.SpotAt(x, y);
        return OccultationSight.Of(planet, sky.Steps, step => OccultationSight.Behind(sky.Other(step) - spot.Place, sky.Moon(step) - spot.Place),
            step => GroundSky.Height(spot, sky.Other(step)), step => GroundSky.Height(spot, sky.Sun(step)));
    }

    /// <summary>Leaves out what runs along the edges of the map, and places that aren't wanted.</summary>
    private static List<List<(double X, double Y)>> Open(List<List<(double X, double Y)>> lines, Func<(double X, double Y), bool> isWanted)
    {
        var open = new List<List<(double X, double Y)>>();
        foreach (var line in lines)
        {
            // Begins behind a gap, so that no piece is cut in two.
            var first = line.FindIndex(it => !IsDrawn(it));
            if (first < 0)
            {
                open.Add([.. line, line[0]]);
                continue;
            }
            var piece = new List<(double X, double Y)>();
            for (var i = 1; i <= line.Count; i++)
            {
                var place = line[(first + i) % line.Count];
                if (IsDrawn(place))
                {
                    if (piece.Count == 0 && IsAtSide(line[(first + i - 1) % line.Count]))
                        piece.Add(line[(first + i - 1) % line.Count]);
                    piece.Add(place);
                }
                else if (piece.Count > 0)
                {
                    if (IsAtSide(place))
                        piece.Add(place);
                    open.Add(piece);
                    piece = [];
                }
            }
        }
        return open;

        bool IsDrawn((double X, double Y) it) => it.X > -Contours.Overlap && it.X < 1 + Contours.Overlap && it.Y is > 0 and < 1 && isWanted(it);

        // There the line leaves the map, and goes on at the other side.
        static bool IsAtSide((double X, double Y) it) => it.X is <= -Contours.Overlap or >= 1 + Contours.Overlap && it.Y is > 0 and < 1;
    }
}
