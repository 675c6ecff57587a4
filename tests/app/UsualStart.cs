using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel.Tests;

/// <summary>Starts the whole program for someone who has been here before: the place is Greenwich, and the pages of the first start are past.</summary>
internal static class UsualStart
{
    public static void Load()
    {
        Prepare();
        Scenes.Load("Boot");
    }

    /// <summary>Turns the sky to where neither Sun nor Moon ever are. Where it stands by itself depends on the hour.</summary>
    public static void LookNorth()
    {
        var (viewer, core) = ((SkyViewer)SkyCoreBase.Viewer!, ServiceInitializer.Require<ISkyCore>());
        viewer.LookAt(core.Navigator.LookRotation(core.TimeProvider.Jd) * new Vector3D(0, 1, 1).Normalized);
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
