namespace Ostrel.Tests;

/// <summary>Starts the whole program for someone who has been here before: the place is Greenwich, and the pages of the first start are past.</summary>
internal static class UsualStart
{
    public static void Load()
    {
        Prepare();
        Scenes.Load("Boot");
    }

    /// <summary>Settings of somebody who has been here before.</summary>
    public static void Prepare()
    {
        var place = new Location();
        PreferencesEx.SetBool("AppSettings.ShowIntro", false);
        PreferencesEx.SetInt("Location.Type", (int)Location.Type.User);
        PreferencesEx.SetFloat("Location.Latitude", (float)place.Latitude);
        PreferencesEx.SetFloat("Location.Longitude", (float)place.Longitude);
        PreferencesEx.SetFloat("Location.Altitude", (float)place.Altitude);
    }
}
