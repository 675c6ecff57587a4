namespace Ostrel.Sky;

/// <summary>What the models of deep-sky objects need to know. Without a provider they show no model.</summary>
public interface IDSOInfoProvider
{
    DSOMainInfo? TransformInfo(int id);
    DSOGalaxyInfo? GalaxyInfo(int id);
    DSOGlobularInfo? GlobularInfo(int id);
    DSONebulaInfo? NebulaInfo(int id);
}
