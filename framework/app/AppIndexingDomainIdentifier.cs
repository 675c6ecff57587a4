namespace Ostrel;

/// <summary>The web domain under which the system's search lists our content.</summary>
public static class AppIndexingDomainIdentifier
{
    public static string AppIndexingDomain => Edition.Text("appIndexingDomain", "defaultAppIndexingDomain");
}
