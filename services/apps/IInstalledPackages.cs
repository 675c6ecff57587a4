namespace Ostrel;

/// <summary>Knows which programs stand on this machine, by their bundle identifiers. A desktop doesn't tell, so nobody has to be registered.</summary>
public interface IInstalledPackages
{
    IEnumerable<string> Identifiers { get; }
}
