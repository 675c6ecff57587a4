/*
 * Times single calls of projection, animation, spline and date functions by handing loops to
 * Measure.Calls. Each loop varies its input or moves its object on, and adds a part of the result
 * to Measure.Sink, so that the work can't be dropped as unused.
 */
namespace Ostrel.Benches;

/// <summary>The small functions that run for every object in every frame, and readings of many dates.</summary>
internal static class NumberBench
{
    private const double PerObject = 50;

    public static void Run()
    {
        var camera = QuaternionD.EulerDeg(20, 130, 35);
        Measure.Calls("WorldToScreenPoint", PerObject, 1_000_000, count =>
        {
            for (var i = 0; i < count; i++)
            {
                Measure.Sink += MathEx.WorldToScreenPoint(new(i, 3, 1e5), camera, 0.4).X;
            }
        });
        Measure.Calls("WorldToScreenCenteredPoint", PerObject, 1_000_000, count =>
        {
            for (var i = 0; i < count; i++)
            {
                Measure.Sink += MathEx.WorldToScreenCenteredPoint(new(i, 3, 1e5), camera, 0.4).X;
            }
        });
        Measure.Calls("ScreenToWorldPoint", PerObject, 1_000_000, count =>
        {
            for (var i = 0; i < count; i++)
            {
                Measure.Sink += MathEx.ScreenToWorldPoint(new(i, 3, 1), camera, 0.4).X;
            }
        });

        var (single, rotation) = (new AnimatedFloat(), new AnimatedQuaternionD());
        // A million updates of 1/60 add up to about 16,667, far less than 1e9, so both animations
        // are still under way at the end and the cheaper case of a finished one isn't measured.
        single.StartAnimation(1, 0, Curve.NonLinear, 1e9f);
        rotation.StartAnimation(camera, QuaternionD.Identity, Curve.NonLinear, 1e9f);
        Measure.Calls("AnimatedFloat.Update", PerObject, 1_000_000, count =>
        {
            for (var i = 0; i < count; i++)
            {
                Measure.Sink += single.Update(1 / 60f);
            }
        });
        Measure.Calls("AnimatedQuaternionD.Update", PerObject, 1_000_000, count =>
        {
            for (var i = 0; i < count; i++)
            {
                Measure.Sink += rotation.Update(1 / 60f).W;
            }
        });

        var spline = new SplineD { CalcVal = t => new(t, t, t), Step = 1 };
        Measure.Calls("SplineD.GetValue in the interval of the last call", PerObject, 1_000_000, count =>
        {
            for (var i = 0; i < count; i++)
            {
                // A million steps of 1e-7 cover 0.1 in all, which stays within one Step of 1.
                Measure.Sink += spline.GetValue(2460000 + (i * 1e-7)).X;
            }
        });

        var berlin = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");
        // The count is 1 because the delegate ignores it and runs its own million, so the limit is
        // for all readings together.
        Measure.Calls("A million readings in Europe/Berlin", 5e8, 1, _ =>
        {
            for (var i = 0; i < 1_000_000; i++)
            {
                // Steps of 0.07 days, about 1.7 hours, cover 70,000 days or some 190 years, so the
                // readings fall in many different years and at changing hours.
                Measure.Sink += new AstroDate(2415020 + (i * 0.07), berlin).Hour;
            }
        });
    }
}
