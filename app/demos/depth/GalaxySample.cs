using Ostrel.Sky;

namespace Ostrel;

/// <summary>The brightest galaxy of each type.</summary>
internal sealed class GalaxySample : DeepSkySample
{
    protected override string Template => "Templates/DSO/Galaxy";

    protected override IEnumerable<(string Name, DeepSpaceObject Object)> Choose(List<DeepSpaceObject> all)
    {
        // With the last type found, ten thousand fainter ones needn't be asked.
        var types = Enum.GetValues<DSOGalaxyInfo.GalaxyType>();
        return all.Where(it => it.DeepSpaceType == DeepSpaceType.Galaxy)
            .Select(it => (ObjectsDB.GetDSOGalaxyInfo(it.Id)?.Type, Object: it)).Where(it => it.Type != null)
            .DistinctBy(it => it.Type).Take(types.Length).OrderBy(it => it.Type).Select(it => ($"{it.Type}", it.Object));
    }
}
