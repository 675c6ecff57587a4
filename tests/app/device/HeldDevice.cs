using System.Numerics;

namespace Ostrel.Tests;

/// <summary>What a device feels that is held towards a point of the sky. Axes: x right, y up along the screen, z towards the user.</summary>
internal sealed class HeldDevice
{
    private const double Gravity = 9.81;

    // Gauss, of northern Europe: a third of it points along the ground.
    private static readonly Vector3D _field = new(0, 0.2, -0.45);

    private QuaternionD? _attitude;

    public Vector3 Felt { get; private set; }
    public Vector3 TurnRate { get; private set; }
    public Vector3 Magnetic { get; private set; }

    /// <param name="azimuth">Degrees from magnetic north.</param>
    /// <param name="altitude">Degrees; -90 is on a table, display up.</param>
    /// <param name="seconds">Since the last time.</param>
    public void Hold(double azimuth, double altitude, double seconds)
    {
        var attitude = QuaternionD.ZRotation(-double.DegreesToRadians(azimuth)) * QuaternionD.XRotation(double.DegreesToRadians(90 + altitude));
        var turn = QuaternionD.Inverse(_attitude ?? attitude) * attitude;
        _attitude = attitude;
        Felt = Seen(new(0, 0, Gravity));
        Magnetic = Seen(_field);
        var axis = new Vector3D(turn.X, turn.Y, turn.Z) * (turn.W < 0 ? -1 : 1);
        TurnRate = Narrow(axis.Normalized * (2 * Math.Atan2(axis.Length, Math.Abs(turn.W)) / seconds));

        Vector3 Seen(Vector3D outside) => Narrow(QuaternionD.Inverse(attitude) * outside);
    }

    private static Vector3 Narrow(Vector3D v) => new((float)v.X, (float)v.Y, (float)v.Z);
}
