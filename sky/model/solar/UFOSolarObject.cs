namespace Ostrel.Sky;

/// <summary>A flying object that nobody has identified, with a model of its own.</summary>
public sealed class UFOSolarObject : SolarObject
{
    public UFOSolarObject(int id, string? name, SolarOrbit orbit, double radius) : base(id, SkyObjectType.UFO, name, orbit, radius, false) =>
        ObjectModelType = ModelType.Custom;

    public override string TypeIdentifier => "UFOs";
}
