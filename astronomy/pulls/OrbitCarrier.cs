namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Carries small bodies on under all that pulls at them, and leaves waypoints so close that a <see cref="BentOrbit"/> can join them.</summary>
/// <remarks>
/// Each step is taken by Stoermer's rule in 2, 4, 6 and more parts, from which follows where infinitely many would lead. Steps are chosen by their errors
/// and so become short near the Sun and near a planet. Belongs to one thread.
/// </remarks>
/// <param name="pulls">May serve the carriers of several bodies.</param>
/// <param name="accuracy">Of a step, as a share of the distance from the Sun or the Earth.</param>
public sealed class OrbitCarrier(Pulls pulls, double accuracy = 1e-12)
{
    private const int Columns = 6;

    /// <summary>A fifth of a second of arc, seen from the Sun or the Earth, whichever is nearer.</summary>
    private const double JoinAccuracy = 1e-6;

    // Days. Whatever needs shorter steps, or so many, falls into something.
    private const double ShortestStep = 1e-4;
    private const int MostWaypoints = 20_000;

    private readonly Reach[] _reaches = new Reach[Columns];
    private readonly List<Waypoint> _way = [];

    /// <summary>The waypoints from the first to the last date, which lie on both sides of the start.</summary>
    public Waypoint[] Carry(Waypoint start, double first, double last)
    {
        _way.Clear();
        Run(start, first);
        _way.Reverse();
        _way.Add(start);
        Run(start, last);
        return [.. _way];
    }

    private void Run(Waypoint here, double end)
    {
        var (step, swing) = (Math.CopySign(1, end - here.Date), SwingOfSun(here.Date));
        while (here.Date != end && _way.Count < MostWaypoints)
        {
            // The last one ends where it should.
            if (Math.Abs(step) >= Math.Abs(end - here.Date))
                step = end - here.Date;
            var reach = Step(here, swing, step, out var stepError);
            var (date, isLast) = (step == end - here.Date ? end : here.Date + step, step == end - here.Date);
            var nextSwing = SwingOfSun(date);
            var there = new Waypoint(date, reach.Place - nextSwing.Place, reach.Velocity - nextSwing.Velocity);
            var growth = 0.9 * Math.Min(Math.Pow(stepError, -1.0 / ((2 * Columns) - 1)), Math.Pow(JoinError(here, there, reach.Middle), -0.25));
            if (double.IsNaN(growth))
                return;
            if (growth >= 0.8 || Math.Abs(step) < ShortestStep)
            {
                _way.Add(there);
                (here, swing) = (there, nextSwing);
                if (isLast)
                    return;
            }

            step *= Math.Clamp(growth, 0.2, 3);
        }
    }

    /// <param name="here">From the Sun, as is all that is kept.</param>
    /// <param name="swing">How the Sun moves there.</param>
    /// <param name="days">Negative into the past.</param>
    /// <param name="error">In units of what is allowed.</param>
    /// <returns>From the common centre of the Sun and the planets.</returns>
    private Reach Step(in Waypoint here, (Vector3D Place, Vector3D Velocity) swing, double days, out double error)
    {
        var sweep = Vector3D.Cross(here.Place, here.Velocity).LengthSquared;
        var start = new Waypoint(here.Date, here.Place + swing.Place, here.Velocity + swing.Velocity);
        var acceleration = pulls.Acceleration(start.Date, start.Place, sweep);
        Reach reach = default, gain = default;
        for (var column = 0; column < Columns; column++)
        {
            reach = Divide(start, acceleration, sweep, days, 2 * (column + 1));

            // After Aitken and Neville: each result takes away more of what those with fewer parts have in common.
            for (var i = 0; i < column; i++)
            {
                var parts = (column + 1.0) / (column - i);
                gain = (reach - _reaches[i]) * (1 / ((parts * parts) - 1));
                _reaches[i] = reach;
                reach += gain;
            }

            _reaches[column] = reach;
        }

        error = gain.Place.Length / (accuracy * Distance(here.Date, here.Place));
        return reach;
    }

    private Reach Divide(in Waypoint start, Vector3D acceleration, double sweep, double days, int parts)
    {
        var part = days / parts;
        var change = (start.Velocity + (acceleration * (part / 2))) * part;
        var (place, middle) = (start.Place + change, start.Place);
        for (var i = 1; ; i++)
        {
            if (2 * i == parts)
                middle = place;
            acceleration = pulls.Acceleration(start.Date + (i * part), place, sweep);
            if (i == parts)
                return new(place, (change / part) + (acceleration * (part / 2)), middle);
            change += acceleration * (part * part);
            place += change;
        }
    }

    /// <summary>By how much a joined way misses the middle of a step, in units of what is allowed.</summary>
    private double JoinError(in Waypoint here, in Waypoint there, Vector3D middle)
    {
        var date = (here.Date + there.Date) / 2;
        middle -= pulls.PlaceOfSun(date);
        var miss = (BentOrbit.Join(here, there, date) - middle).Length;
        return miss / (JoinAccuracy * Distance(date, middle));
    }

    /// <summary>From the Sun or the Earth, whichever is nearer.</summary>
    private double Distance(double date, Vector3D place) => Math.Min(place.Length, (place - pulls.PlaceOfEarth(date)).Length);

    /// <summary>From the common centre, with the velocity of half a day on both sides.</summary>
    private (Vector3D Place, Vector3D Velocity) SwingOfSun(double date) =>
        (pulls.PlaceOfSun(date), pulls.PlaceOfSun(date + 0.5) - pulls.PlaceOfSun(date - 0.5));

    /// <summary>Where a step leads, and what lies half way.</summary>
    private readonly record struct Reach(Vector3D Place, Vector3D Velocity, Vector3D Middle)
    {
        public static Reach operator +(in Reach a, in Reach b) => new(a.Place + b.Place, a.Velocity + b.Velocity, a.Middle + b.Middle);
        public static Reach operator -(in Reach a, in Reach b) => new(a.Place - b.Place, a.Velocity - b.Velocity, a.Middle - b.Middle);
        public static Reach operator *(in Reach a, double share) => new(a.Place * share, a.Velocity * share, a.Middle * share);
    }
}
