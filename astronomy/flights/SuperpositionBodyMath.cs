namespace Ostrel.Astronomy;

/// <summary>A small movement about a large one.</summary>
public sealed class SuperpositionBodyMath : BaseBodyMath
{
    private readonly IBodyMath parentBody, childBody;

    public SuperpositionBodyMath(IBodyMath parentBody, IBodyMath childBody)
    {
        (this.parentBody, this.childBody) = (parentBody, childBody);
        curvature = 10000;
        MinValidDate = Math.Max(parentBody.MinValidDate, childBody.MinValidDate);
        MaxValidDate = Math.Min(parentBody.MaxValidDate, childBody.MaxValidDate);
    }

    public override double OrbitPeriod(double jd) => Math.Max(parentBody.OrbitPeriod(jd), childBody.OrbitPeriod(jd));

    public override double OrbitSize(double jd) => parentBody.OrbitSize(jd) + childBody.OrbitSize(jd);

    public override Vector3D GetPosition(double jd) => parentBody.GetPosition(jd) + childBody.GetPosition(jd);
}
