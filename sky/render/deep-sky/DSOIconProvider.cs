namespace Ostrel.Sky;

/// <summary>The signs of deep-sky objects and their colours, by kind.</summary>
public sealed class DSOIconProvider : Component
{
    public Texture? Galaxy { get; set; }
    public Texture? OpenCluster { get; set; }
    public Texture? GlobularCluster { get; set; }
    public Texture? DiffuseNebula { get; set; }
    public Texture? PlanetaryNebula { get; set; }
    public Texture? DarkNebula { get; set; }
    public Texture? OpenClusterWithNebulosity { get; set; }
    public Texture? DefaultObject { get; set; }

    public Texture? Texture(DeepSpaceObject dso) => Sign(dso.DeepSpaceType).Texture;
    public string ColorTag(DeepSpaceObject dso) => Sign(dso.DeepSpaceType).ColorTag;

    private (Texture? Texture, string ColorTag) Sign(DeepSpaceType type) => type switch
    {
        <= DeepSpaceType.Quasar or DeepSpaceType.BLLacertaeObject or DeepSpaceType.Blazar or DeepSpaceType.PossibleQuasar or DeepSpaceType.ClusterOfGalaxies =>
            (Galaxy, "GalaxyIconColor"),
        DeepSpaceType.StarCluster or DeepSpaceType.OpenStarCluster or DeepSpaceType.StellarAssociation or DeepSpaceType.StarCloud =>
            (OpenCluster, "OpenClusterColor"),
        DeepSpaceType.GlobularStarCluster => (GlobularCluster, "GlobularClusterColor"),
        DeepSpaceType.Nebula or DeepSpaceType.ReflectionNebula or DeepSpaceType.BipolarNebula or DeepSpaceType.EmissionNebula or DeepSpaceType.HIIRegion
            or DeepSpaceType.SupernovaRemnant or DeepSpaceType.MolecularCloud or DeepSpaceType.YoungStellarObject or DeepSpaceType.SupernovaCandidate
            or DeepSpaceType.SupernovaRemnantCandidate => (DiffuseNebula, "DiffuseNebulaColor"),
        DeepSpaceType.PlanetaryNebula or DeepSpaceType.PossiblePlanetaryNebula or DeepSpaceType.ProtoplanetaryNebula =>
            (PlanetaryNebula, "PlanetaryNebulaColor"),
        DeepSpaceType.DarkNebula => (DarkNebula, "DarkNebulaColor"),
        DeepSpaceType.ClusterAssociatedWithNebulosity => (OpenClusterWithNebulosity, "OpenClusterWithNebulosityColor"),
        _ => (DefaultObject, "DefaultDSOObjectColor"),
    };
}
