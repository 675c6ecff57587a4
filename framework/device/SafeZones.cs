namespace Ostrel;

/// <summary>How far the interface keeps from each edge: from notches, round corners and bars. A plain window has none of them.</summary>
public static class SafeZones
{
    private static (int Width, int Height, Rect SafeArea)? _cachedFor;
    private static Insets _cached;

    static SafeZones() => Engine.OnReset(() => (CustomInsets, CustomDesignInsetsFactor, _cachedFor) = (null, () => DefaultInsetsFactor, null));

    /// <summary>Takes the place of what the platform says.</summary>
    public static Func<Insets?>? CustomInsets { get; set; }

    /// <summary>What each side of the platform's insets is multiplied by.</summary>
    public static Func<Insets?>? CustomDesignInsetsFactor { get; set; } = () => DefaultInsetsFactor;

    public static bool IsPortrait => Screen.Width < Screen.Height;
    public static Insets DesignInsets => IsPortrait ? new(0, 0, 36, 28) : new(36, 36, 0, 21);

    /// <summary>Those of the device that the design was drawn for.</summary>
    public static Insets ReferenceInsets => IsPortrait ? new(0, 0, 44, 34) : new(44, 44, 0, 21);
    public static Insets DefaultInsetsFactor => InsetsFactor(DesignInsets, ReferenceInsets);

    public static Insets InsetsFactor(Insets design, Insets reference) => new(
        Helper.Divide(design.Left, reference.Left), Helper.Divide(design.Right, reference.Right),
        Helper.Divide(design.Top, reference.Top), Helper.Divide(design.Bottom, reference.Bottom));

    /// <summary>Asked in every frame: computed when the window or its safe area has changed.</summary>
    public static Insets GetInterfaceSafeZoneInsets()
    {
        var now = (Screen.Width, Screen.Height, Screen.SafeArea);
        if (_cachedFor == now)
            return _cached;
        var factor = CustomDesignInsetsFactor?.Invoke() ?? new Insets(1, 1, 1, 1);
        var native = GetNativeSafeZoneInsets();
        _cachedFor = now;
        return _cached = new Insets(MathF.Floor(factor.Left * native.Left), MathF.Floor(factor.Right * native.Right),
            MathF.Floor(factor.Top * native.Top), MathF.Floor(factor.Bottom * native.Bottom));
    }

    public static Insets GetNativeSafeZoneInsets()
    {
        if (CustomInsets?.Invoke() is { } custom)
            return custom;
        var safe = Screen.SafeArea;
        return new Insets(safe.X, Screen.Width - (safe.X + safe.Width), Screen.Height - (safe.Y + safe.Height), safe.Y);
    }
}
