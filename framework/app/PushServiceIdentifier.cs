/*
 * Looks the identifier up in Edition; a missing or empty entry gives the default.
 */
namespace Ostrel;

public static class PushServiceIdentifier
{
    public static string AppID => Edition.Text("pushServiceAppId", "00000000-0000-0000-0000-000000000000");
}
