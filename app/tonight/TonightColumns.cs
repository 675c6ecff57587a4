using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>Puts the head of tonight's list above it, or in a wide window beside it, on the side of the round button.</summary>
public sealed class TonightColumns : Control
{
    // In points. A narrower column would cut its texts, and a lower window would have no room for rows under the head.
    private const float Narrowest = 360, Lowest = 560;

    private const float Widest = 640, Gap = 16, TabGap = 8, ListTop = 16, FadeSeconds = 0.2f;

    // For a notch of the wheel, in points.
    private const float Notch = 60;

    private IUISettings? _settings;
    private float _hidden;

    // From the template.
    public Control Head { get; set; } = null!;
    public Control Body { get; set; } = null!;

    /// <summary>The body's own surface, for a wide window.</summary>
    public Control BodySurface { get; set; } = null!;
    public Control Edge { get; set; } = null!;

    /// <summary>What grows no wider than people like to read.</summary>
    public Control HeadRoom { get; set; } = null!;
    public Control BodyRoom { get; set; } = null!;

    /// <summary>One below the other in the head.</summary>
    public SettingsControl Sheet { get; set; } = null!;
    public Control Conditions { get; set; } = null!;
    public Control Tabs { get; set; } = null!;
    public VisibleTonightList List { get; set; } = null!;

    /// <summary>In a low window the open sheet passes under the title, and what it has pushed away comes up.</summary>
    public override bool IsScrollable => _hidden > 0 || Sheet.Scrolled > 0;

    public override void OnWheel(float wheel) => Scroll(-wheel * Notch);
    public override void OnMove(Vector2 pos, Vector2 deltaPos) => Scroll(deltaPos.Y / PixelScale);

    public override void OnLayout()
    {
        base.OnLayout();
        _settings ??= ServiceInitializer.Instance<IUISettings>();
        var (width, height) = (Size(true).X, Size(true).Y);
        var isWide = !Device.IsPortrait && (width >= 2 * Narrowest || height < Lowest);
        var isRight = _settings?.FLBPlace.Value != FLBPlace.Left;
        var half = isWide ? WholePixel(width / 2) : 0;

        var top = PanelParts.ContentTop + Sheet.DesignSize.Y + TabGap;
        Sheet.BorderMax = Sheet.BorderMax with { Y = PanelParts.ContentTop };
        Conditions.BorderMax = Conditions.BorderMax with { Y = top };
        top += Conditions.DesignSize.Y > 0 ? Conditions.DesignSize.Y + Gap : 0;
        Tabs.BorderMax = Tabs.BorderMax with { Y = top };
        top += Tabs.DesignSize.Y + TabGap;

        _hidden = Sheet.IsFull ? Math.Max(0, top - TabGap - (height - InterfaceScript.ButtonStrip)) : 0;

        // The open sheet pushes them down. In a low window they wait until there is room: the round button would lie over them.
        foreach (var part in (ReadOnlySpan<Control>)[Conditions, Tabs])
        {
            var isFree = part.BorderMax.Y + part.DesignSize.Y <= height - InterfaceScript.ButtonStrip;
            part.Alpha = Math.Clamp(part.Alpha + ((isFree ? 1 : -1) * Clock.Delta / FadeSeconds), 0, 1);
        }

        Place(Head, isRight ? half : 0, isRight ? 0 : half, 0);
        Place(Body, isRight || !isWide ? 0 : width - half, isRight && isWide ? width - half : 0, isWide ? 0 : top);
        Narrow(HeadRoom, width - half);
        Narrow(BodyRoom, isWide ? half : width);
        BodyRoom.BorderMax = BodyRoom.BorderMax with { Y = isWide ? ListTop : 0 };
        BodySurface.SetActive(isWide);
        Edge.SetActive(isWide);
        Edge.BorderMin = Edge.BorderMin with { X = isRight ? half : width - half };
        List.MaxInset = InterfaceScript.ListInset;
    }

    private void Scroll(float points) => Sheet.Scrolled = Math.Clamp(Sheet.Scrolled + points, 0, Sheet.Scrolled + _hidden);

    private static void Place(Control column, float before, float after, float top) =>
        (column.BorderMin, column.BorderMax) = (new(before, 0), new(after, top));

    private void Narrow(Control room, float width)
    {
        var side = WholePixel(Math.Max(0, (width - Widest) / 2));
        (room.BorderMin, room.BorderMax) = (room.BorderMin with { X = side }, room.BorderMax with { X = side });
    }
}
