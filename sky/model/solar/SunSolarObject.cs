using Ostrel.Astronomy;

namespace Ostrel.Sky;

public sealed class SunSolarObject(Data.Planet planet, IBodyMath objectMath) : PlanetSolarObject(planet, null, objectMath, false);
