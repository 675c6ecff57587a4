using Ostrel.Sky;

namespace Ostrel;

/// <summary>The brightest galaxy of each type.</summary>
internal sealed class GalaxySample : DeepSkySample
{
    protected override string Template => "Templates/DSO/Galaxy";

    protected override IEnumerable<(string Name, DeepSpaceObject Object)> Choose(List<DeepSpaceObject> all)
    {
        var types = all.Select(it => (Type: ObjectsDB.GetDSOGalaxyInfo(it.id)?.Type, Object: it)).Where(it => it.Type != null).ToLookup(it => it.Type!.Value);
        return Enum.GetValues<DSOGalaxyInfo.GalaxyType>().Where(types.Contains).Select(type => (type.ToString(), types[type].First().Object));
    }
}
