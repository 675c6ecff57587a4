namespace Ostrel.Sky;

/// <summary>The signs of deep-sky objects and their colours, by kind.</summary>
public sealed class DSOIconProvider : Component
{
    public Texture? galaxy { get; set; }
    public Texture? openCluster { get; set; }
    public Texture? globularCluster { get; set; }
    public Texture? diffuseNebula { get; set; }
    public Texture? planetaryNebula { get; set; }
    public Texture? darkNebula { get; set; }
    public Texture? openClusterWithNebulosity { get; set; }
    public Texture? defaultObject { get; set; }

    public Texture? Texture(DeepSpaceObject dso) => Sign(dso.DeepSpaceType).Texture;
    public string ColorTag(DeepSpaceObject dso) => Sign(dso.DeepSpaceType).ColorTag;

    private (Texture? Texture, string ColorTag) Sign(DeepSpaceType type) => type switch
    {
        <= DeepSpaceType.Quasar or DeepSpaceType.BLLacertaeObject or DeepSpaceType.Blazar or DeepSpaceType.PossibleQuasar or DeepSpaceType.ClusterOfGalaxies =>
            (galaxy, "GalaxyIconColor"),
        DeepSpaceType.StarCluster or DeepSpaceType.OpenStarCluster or DeepSpaceType.StellarAssociation or DeepSpaceType.StarCloud =>
            (openCluster, "OpenClusterColor"),
        DeepSpaceType.GlobularStarCluster => (globularCluster, "GlobularClusterColor"),
        DeepSpaceType.Nebula or DeepSpaceType.ReflectionNebula or DeepSpaceType.BipolarNebula or DeepSpaceType.EmissionNebula or DeepSpaceType.HIIRegion
            or DeepSpaceType.SupernovaRemnant or DeepSpaceType.MolecularCloud or DeepSpaceType.YoungStellarObject or DeepSpaceType.SupernovaCandidate
            or DeepSpaceType.SupernovaRemnantCandidate => (diffuseNebula, "DiffuseNebulaColor"),
        DeepSpaceType.PlanetaryNebula or DeepSpaceType.PossiblePlanetaryNebula or DeepSpaceType.ProtoplanetaryNebula =>
            (planetaryNebula, "PlanetaryNebulaColor"),
        DeepSpaceType.DarkNebula => (darkNebula, "DarkNebulaColor"),
        DeepSpaceType.ClusterAssociatedWithNebulosity => (openClusterWithNebulosity, "OpenClusterWithNebulosityColor"),
        _ => (defaultObject, "DefaultDSOObjectColor"),
    };
}
