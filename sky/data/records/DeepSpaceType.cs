namespace Ostrel.Sky;

/// <summary>The kinds of deep-sky objects, as they are stored.</summary>
public enum DeepSpaceType
{
    Galaxy,
    ActiveGalaxy,
    RadioGalaxy,
    InteractingGalaxy,
    Quasar,
    StarCluster,
    OpenStarCluster,
    GlobularStarCluster,
    StellarAssociation,
    StarCloud,
    Nebula,
    PlanetaryNebula,
    DarkNebula,
    ReflectionNebula,
    BipolarNebula,
    EmissionNebula,
    ClusterAssociatedWithNebulosity,
    HIIRegion,
    SupernovaRemnant,
    InterstellarMatter,
    EmissionObject,
    BLLacertaeObject,
    Blazar,
    MolecularCloud,
}
