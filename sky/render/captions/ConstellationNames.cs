namespace Ostrel.Sky;

/// <summary>Where the names of constellations stand: off the stars of their lines, and further off the bright ones, which they would cover in a wide
/// view.</summary>
internal sealed class ConstellationNames
{
    private const float VisibleStar = 4, BrightStar = 2.2f;

    // Radians.
    private const double RoomForLetter = 0.006, RoomForBrightStar = 0.066;
    private const double FurthestName = 0.12, NameStep = 0.01;
    private const int NameDirections = 16;

    private readonly (Vector3D Direction, bool IsBright)[] _stars;

    // While the place of a name is looked for.
    private readonly List<(Vector3D Star, double Room)> _near = [];

    /// <param name="stars">The brightest first.</param>
    public ConstellationNames(IEnumerable<Star> stars) =>
        _stars = [.. stars.TakeWhile(static star => star.magnitude <= VisibleStar).Select(static star => (star.Direction, star.magnitude <= BrightStar))];

    /// <summary>The place nearest to the middle of a constellation from which its name touches no bright star, however the sky is turned.</summary>
    /// <param name="middle">Of the constellation.</param>
    /// <param name="letters">Of its name.</param>
    public Vector3D PlaceOf(Vector3D middle, int letters)
    {
        var nameRoom = RoomForLetter * letters;
        _near.Clear();
        foreach (var (star, isBright) in _stars)
            if ((isBright ? Math.Max(nameRoom, RoomForBrightStar) : nameRoom) is var room && Vector3D.Angle(middle, star) < room + FurthestName)
                _near.Add((star, room));
        var across = Vector3D.Cross(middle, Math.Abs(middle.z) < 0.9 ? new Vector3D(0, 0, 1) : new Vector3D(1, 0, 0)).normalized;
        var up = Vector3D.Cross(across, middle);
        var (best, most) = (middle, FreeRoom(middle));
        for (var way = NameStep; way <= FurthestName && most < 1; way += NameStep)
            for (var i = 0; i < NameDirections && most < 1; i++)
            {
                var (sin, cos) = Math.SinCos(2 * Math.PI * i / NameDirections);
                var place = (middle * Math.Cos(way)) + (((across * cos) + (up * sin)) * Math.Sin(way));
                if (FreeRoom(place) is var free && free > most)
                    (best, most) = (place, free);
            }
        return best;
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
