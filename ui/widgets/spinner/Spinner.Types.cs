namespace Ostrel;

public partial class Spinner
{
    /// <summary>How it goes on when the finger has left it.</summary>
    public enum PhysicsType
    {
        /// <summary>For ever, up to a border.</summary>
        INFINITE_INNERTION = 0,

        /// <summary>Slower and slower, to a position of the grid if there is one.</summary>
        SLOWDOWN = 1,

        /// <summary>Not at all.</summary>
        NO_INNERTION = 2,

        /// <summary>For ever, but softly up to a border, and back from beyond it.</summary>
        BORDER_SLOWDOWN = 3,
    }

    public enum SliderType
    {
        VERTICAL = 0,
        HORIZONTAL = 1,
    }

    /// <summary>The way to a border: it begins with a speed and arrives without one.</summary>
    /// <param name="FromTime">Seconds, as the next one.</param>
    /// <param name="FromSpeed">Units a second.</param>
    public readonly record struct Slowdown(double FromTime, double WholeTime, double FromSpeed, double Source, double Target)
    {
        /// <summary>It lasts twice as long as the way would take at that speed.</summary>
        public Slowdown(double fromTime, double fromSpeed, double source, double target)
            : this(fromTime, Math.Abs(2 * (target - source) / fromSpeed), fromSpeed, source, target)
        {
        }

        public double Value(double time, out bool finish)
        {
            var share = WholeTime > 0 ? (time - FromTime) / WholeTime : 1;
            finish = !(share < 1);
            return finish ? Target : MathEx.RemapCubic01(share, Source, Source + (FromSpeed * WholeTime / 3), Target, Target);
        }
    }
}
