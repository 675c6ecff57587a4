using Ostrel.NoctovaPro.Core;

namespace Ostrel.Sky;

/// <summary>What shows an object now.</summary>
public static class SkyObjectVisibilityExtensions
{
    /// <summary>Too large for any instrument.</summary>
    public static bool EyeOnlyVisible(this SkyObject? obj) => obj is Meteor or Constellation;

    public static (bool Eye, bool Binoculars, bool Telescope) Visibility(this SkyObject obj, IObjects objects, SkyParams param, INavigator navigator) => default;
}
