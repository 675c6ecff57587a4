namespace Ostrel.Sky;

/// <summary>Where the names of constellations stand: off the stars of their lines, and further off the bright ones, which they would cover in a wide
/// view.</summary>
internal sealed class ConstellationNames
{
    /// <summary>Places that a figure has at most.</summary>
    public const int MostPlaces = 32;

    private const float VisibleStar = 4, BrightStar = 2.2f;

    // Radians.
    private const double RoomForLetter = 0.006, RoomForBrightStar = 0.066;
    private const double FurthestName = 0.12, NameStep = 0.01;
    private const int NameDirections = 16;

    // From the middle of a figure to the furthest of its places, in radians, and in so many steps.
    private const double FurthestPlace = 0.4;
    private const int PlaceSteps = 5;

    private readonly (Vector3D Direction, bool IsBright)[] _stars;
    private readonly (Vector3D Direction, Constellation Figure)[] _figureStars;

    // While the place of a name is looked for.
    private readonly List<(Vector3D Star, double Room)> _near = [];

    /// <param name="stars">The brightest first.</param>
    /// <param name="figureStars">Those that belong to figures.</param>
    public ConstellationNames(IEnumerable<Star> stars, IEnumerable<(Vector3D Direction, Constellation Figure)> figureStars)
    {
        _stars = [.. stars.TakeWhile(static star => star.Magnitude <= VisibleStar).Select(static star => (star.Direction, star.Magnitude <= BrightStar))];
        _figureStars = [.. figureStars];
    }

    /// <summary>The place nearest to the middle of a constellation from which its name touches no bright star, however the sky is turned.</summary>
    /// <param name="middle">Of the constellation.</param>
    /// <param name="letters">Of its name.</param>
    public Vector3D PlaceOf(Vector3D middle, int letters)
    {
        FindNear(middle, letters, FurthestName);
        var (best, most) = (middle, FreeRoom(middle));
        for (var way = NameStep; way <= FurthestName && most < 1; way += NameStep)
            for (var i = 0; i < NameDirections && most < 1; i++)
                if (Beside(middle, way, 2 * Math.PI * i / NameDirections) is var place && FreeRoom(place) is var free && free > most)
                    (best, most) = (place, free);
        return best;
    }

    /// <summary>All over the figure, so that one of them is free in every view: first that which its name always has, then those off the stars, from the
    /// middle outwards.</summary>
    /// <param name="figure">The constellation.</param>
    /// <param name="usual">The place that its name always has.</param>
    /// <param name="letters">Of its name.</param>
    public Vector3D[] PlacesOf(Constellation figure, Vector3D usual, int letters)
    {
        var (middle, reach) = (figure.Direction, 0.0);
        foreach (var (star, owner) in _figureStars)
            if (owner == figure)
                reach = Math.Max(reach, Vector3D.Angle(middle, star));
        reach = Math.Clamp(reach, FurthestName, FurthestPlace);
        FindNear(middle, letters, reach);
        var found = new List<(Vector3D Place, double Merit)>();
        for (var step = 0; step <= PlaceSteps; step++)
        {
            var (way, count) = (reach * step / PlaceSteps, Math.Max((int)(2 * Math.PI * step), 1));
            for (var i = 0; i < count; i++)
                if (Beside(middle, way, 2 * Math.PI * i / count) is var place && NearestFigure(place) == figure)
                    found.Add((place, way + (FreeRoom(place) < 1 ? reach : 0)));
        }
        return [usual, .. found.OrderBy(static it => it.Merit).Take(MostPlaces - 1).Select(static it => it.Place)];
    }

    private static Vector3D Beside(Vector3D middle, double way, double angle)
    {
        var across = Vector3D.Cross(middle, Math.Abs(middle.Z) < 0.9 ? new Vector3D(0, 0, 1) : new Vector3D(1, 0, 0)).Normalized;
        var (sin, cos) = Math.SinCos(angle);
        return (middle * Math.Cos(way)) + (((across * cos) + (Vector3D.Cross(across, middle) * sin)) * Math.Sin(way));
    }

    /// <summary>Whoever looks there sees a star of this one next to it.</summary>
    private Constellation? NearestFigure(Vector3D place)
    {
        var (nearest, most) = ((Constellation?)null, -1.0);
        foreach (var (star, figure) in _figureStars)
            if (Vector3D.Dot(star, place) is var cosine && cosine > most)
                (nearest, most) = (figure, cosine);
        return nearest;
    }

    /// <param name="reach">Radians from the middle to the last place that will be tried.</param>
    private void FindNear(Vector3D middle, int letters, double reach)
    {
        var nameRoom = RoomForLetter * letters;
        _near.Clear();
        foreach (var (star, isBright) in _stars)
            if ((isBright ? Math.Max(nameRoom, RoomForBrightStar) : nameRoom) is var room && Vector3D.Angle(middle, star) < room + reach)
                _near.Add((star, room));
    }

    /// <summary>Between a name and the stars near it: 1 and more where nothing is touched.</summary>
    private double FreeRoom(Vector3D place)
    {
        var free = double.PositiveInfinity;
        foreach (var (star, room) in _near)
            free = Math.Min(free, Vector3D.Angle(place, star) / room);
        return free;
    }
}
