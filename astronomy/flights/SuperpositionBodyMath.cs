namespace Ostrel.Astronomy;

/// <summary>A small movement about a large one.</summary>
public sealed class SuperpositionBodyMath : BaseBodyMath
{
    private readonly IBodyMath _parentBody, _childBody;

    public SuperpositionBodyMath(IBodyMath parentBody, IBodyMath childBody)
    {
        (_parentBody, _childBody) = (parentBody, childBody);
        FixedCurvature = 10000;
        MinValidDate = Math.Max(parentBody.MinValidDate, childBody.MinValidDate);
        MaxValidDate = Math.Min(parentBody.MaxValidDate, childBody.MaxValidDate);
    }

    public override double OrbitPeriod(double jd) => Math.Max(_parentBody.OrbitPeriod(jd), _childBody.OrbitPeriod(jd));

    public override double OrbitSize(double jd) => _parentBody.OrbitSize(jd) + _childBody.OrbitSize(jd);

    public override Vector3D GetPosition(double jd) => _parentBody.GetPosition(jd) + _childBody.GetPosition(jd);
}
