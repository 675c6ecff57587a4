namespace Ostrel;

/// <summary>The name under which the servers know this build.</summary>
public static class AppIdentifier
{
    public static string ApplicationIdentifier => Edition.Text("appID", "defaultAppID") + "-google";
}
