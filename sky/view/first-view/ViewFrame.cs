namespace Ostrel.Sky;

/// <summary>Where to look, and how wide, so that some directions stand together in the part of the window that the main screen's controls leave free.</summary>
/// <param name="Forward">The middle of the view.</param>
/// <param name="Scale">Of the zoom.</param>
internal readonly record struct ViewFrame(Vector3D Forward, float Scale)
{
    // Points at the edges of the window that belong to controls, or are too near to the edge. A wide one has its controls in the corners.
    private const double Beside = 20, Wide = 1000;
    private static readonly (double Above, double Below) _narrow = (64, 104), _wide = (28, 48);

    // Halves of fields of 60 and 90 degrees, in radians: an open view rests at no other.
    private static readonly double[] _halfFields = [Math.PI / 6, Math.PI / 4];

    /// <summary>The narrowest one that holds them all; null when none does.</summary>
    /// <param name="directions">What shall be in view.</param>
    /// <param name="up">To the zenith: the horizon is level.</param>
    /// <param name="standsLow">The lowest one stands at the lower edge, with all the sky that there is room for above it; otherwise they stand in the
    /// middle.</param>
    public static ViewFrame? Around(IReadOnlyList<Vector3D> directions, Vector3D up, bool standsLow)
    {
        const double ScaleForHalf = 1 / 28.0;
        foreach (var half in _halfFields)
            if (Forwards(directions, up, standsLow, Math.Tan(half)) is { } forward)
                return new(forward, (float)(-Math.Log2(Math.Tan(half)) * ScaleForHalf));
        return null;
    }

    /// <param name="tan">Of half the field across the longer side.</param>
    private static Vector3D? Forwards(IReadOnlyList<Vector3D> directions, Vector3D up, bool standsLow, double tan)
    {
        // On a plane at the distance 1 before the eye.
        const int Steps = 12;
        const double Exact = 0.01;
        var (width, height, pixel) = ((double)SkyScreen.Width, (double)SkyScreen.Height, 2 * tan / Math.Max(SkyScreen.Width, SkyScreen.Height));
        var point = Utils.NotRoundedPixelScale(1) * pixel;
        var (above, below) = SkyScreen.Width * pixel > Wide * point ? _wide : _narrow;
        var free = new Box((-width * pixel / 2) + (Beside * point), (width * pixel / 2) - (Beside * point),
            (-height * pixel / 2) + (below * point), (height * pixel / 2) - (above * point));

        var forward = directions.Aggregate(Vector3D.Zero, static (sum, one) => sum + one).Normalized;
        for (var i = 0; i < Steps; i++)
        {
            var rotation = QuaternionD.LookRotation(forward, up);
            if (Box.Of(directions, rotation.Inverse()) is not { } taken)
                return null;
            var aside = taken.MiddleX - free.MiddleX;
            var rise = standsLow ? taken.Bottom - free.Bottom : taken.MiddleY - free.MiddleY;
            if (Math.Abs(aside) < Exact && Math.Abs(rise) < Exact)
                return taken.Width <= free.Width + Exact && taken.Height <= free.Height + Exact ? forward : null;
            forward = (rotation * new Vector3D(aside, rise, 1)).Normalized;
        }
        return null;
    }

    private readonly record struct Box(double Left, double Right, double Bottom, double Top)
    {
        public double MiddleX => (Left + Right) / 2;
        public double MiddleY => (Bottom + Top) / 2;
        public double Width => Right - Left;
        public double Height => Top - Bottom;

        /// <summary>Null when one of them lies beside the eye or behind it.</summary>
        public static Box? Of(IReadOnlyList<Vector3D> directions, QuaternionD toView)
        {
            var box = new Box(double.MaxValue, double.MinValue, double.MaxValue, double.MinValue);
            foreach (var direction in directions)
            {
                var place = toView * direction;
                if (place.Z < 0.05)
                    return null;
                var (x, y) = (place.X / place.Z, place.Y / place.Z);
                box = new(Math.Min(box.Left, x), Math.Max(box.Right, x), Math.Min(box.Bottom, y), Math.Max(box.Top, y));
            }
            return box;
        }
    }
}
