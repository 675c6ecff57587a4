namespace Ostrel;

/// <summary>The program's name as users read it.</summary>
public static class ProductNameIdentifier
{
    private const char NoBreakSpace = '\u00A0';

    public static string ProductName => Edition.Text("productName", "Tavoro");
    public static string ProductNameInApp => Edition.Text("productNameInApp", ProductName);

    /// <summary>Puts the name into a text, so that it never breaks across lines.</summary>
    public static string ReplaceAppName(string text) => text.Replace("%{RT_APP_NAME}", ProductNameInApp.Replace(' ', NoBreakSpace));
}
