namespace Ostrel.Sky;

/// <summary>For controls that stand in the sky's picture and not in the interface.</summary>
internal static class SkyControls
{
    /// <summary>Gives a control and all below it the scale of that picture, where it isn't the window's.</summary>
    public static void FollowSkyScale(this Control control)
    {
        var scale = SkyScreen.PixelScale > 0 ? Utils.PixelScale(control.ScaleType) : 0;
        if (control.ForcedScale != scale)
            control.ForcedScaleRecursive = scale;
    }
}
