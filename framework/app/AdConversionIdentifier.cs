namespace Ostrel;

/// <summary>What an advertiser needs to count an installation.</summary>
public static class AdConversionIdentifier
{
    public static string InstallConversionID => Edition.Text("installConversionID", "defaultInstallConversionID");
    public static string InstallLabel => Edition.Text("installLabel", "defaultInstallLabel");
    public static string InstallValue => Edition.Text("installValue", "defaultInstallValue");
}
