using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>Places the picture of a panel, or in a wide window its two halves. Points from the left and lower edge of what holds them.</summary>
public static class AnimationScenarioHelper
{
    private const string PlaceholderName = "MinimizedPanelPlaceholder";

    // So far below the edge waits what isn't shown.
    private const float HiddenBelow = 30;

    /// <summary>Where titles, controls and the round button stand in a wide window.</summary>
    public static bool IsInterfaceLeft => ServiceInitializer.Instance<IUISettings>()?.FLBPlace.Value == FLBPlace.Left;

    /// <summary>The half of a picture with the controls, in texture units.</summary>
    public static Rect InterfaceHalf => new(IsInterfaceLeft ? 0 : 0.5f, 0, 0.5f, 1);
    public static Rect ContentHalf => new(IsInterfaceLeft ? 0.5f : 0, 0, 0.5f, 1);

    /// <summary>By its middle's height, within the half of the controls.</summary>
    public static void SetInterfacePartY(Control? interfacePart, float y, float scale, Vector2 parentSize, bool forceFullscreenWidth)
    {
        if (interfacePart == null)
            return;
        var half = parentSize.Y * scale / 2;
        var (left, right, width) = (0f, 0f, parentSize.X);
        if (!Device.IsPortrait && !forceFullscreenWidth)
        {
            width /= 2;
            (left, right) = IsInterfaceLeft ? (0f, width) : (width, 0f);
        }

        var inset = (1 - scale) * width / 2;
        (interfacePart.BorderMin, interfacePart.BorderMax) = (new(left + inset, y - half), new(right + inset, parentSize.Y - (half + y)));
    }

    /// <summary>By its middle's distance from the left edge.</summary>
    public static void SetInterfacePartX(Control? interfacePart, float x, float scale, Vector2 parentSize) =>
        SetPartX(interfacePart, x, scale, parentSize, Device.IsPortrait ? 1 : 0.5f);

    public static void SetContentPartX(Control? contentPart, float x, float scale, Vector2 parentSize) => SetPartX(contentPart, x, scale, parentSize, 0.5f);

    /// <summary>The tabs keep to the half of the controls, and hang from a minimized panel wherever the hand pulls it.</summary>
    /// <param name="room">Width of the window.</param>
    public static void PlaceTabs(Control tabs, float room, Control? strip)
    {
        var half = Device.IsPortrait ? 0 : InterfaceScript.LandscapeInterfacePartRatio * room;
        tabs.BorderMin = tabs.BorderMin with { X = IsInterfaceLeft ? 0 : half };
        tabs.BorderMax = new(IsInterfaceLeft ? half : 0, strip?.BorderMax.Y ?? tabs.BorderMax.Y);
    }

    /// <summary>The height at which the middle of a panel's picture stands.</summary>
    public static float CalcMinimizedPanelY(Vector2 parentSize, bool isMinimized, bool onScreen)
    {
        var down = !onScreen ? parentSize.Y + HiddenBelow : isMinimized ? parentSize.Y - MinimizeScenario.CalcTargetOnScreenHeight() : 0;
        return (parentSize.Y / 2) - down;
    }

    /// <summary>What a picture carries that may become the strip.</summary>
    public static MinimizedPanelPlaceholder? GetMinimizedPanelPlaceholder(Control? placeholderSprite) =>
        placeholderSprite?.SceneObject.Find(PlaceholderName)?.Get<MinimizedPanelPlaceholder>();

    public static MinimizedPanelTop? GetMinimizedPanelTop(Control? placeholderSprite) => GetMinimizedPanelPlaceholder(placeholderSprite)?.MinimizedPanelTop;

    private static void SetPartX(Control? part, float x, float scale, Vector2 parentSize, float share)
    {
        if (part == null)
            return;
        var (half, inset) = (parentSize.X * share * scale / 2, (1 - scale) * parentSize.Y / 2);
        (part.BorderMin, part.BorderMax) = (new(x - half, inset), new(parentSize.X - (half + x), inset));
    }
}
