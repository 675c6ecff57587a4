using System.Numerics;

namespace Ostrel;

/// <summary>Stands cards in as many columns as the window has room for, each where the cards above end first. Drag, wheel and arrow keys move them.</summary>
public sealed class CardGrid : Control
{
    private const float Gap = 12;
    private const float NotchPoints = 60;

    private readonly List<float> _columns = [];
    private float _scroll;

    /// <summary>Of a column, in points; the columns share what is left over.</summary>
    public float WantedWidth { get; set; } = 300;

    /// <summary>Of all cards with the gaps around them, in points.</summary>
    public float ContentHeight => _columns.Count > 0 ? _columns.Max() : 0;

    public override bool IsScrollable => true;

    public override void OnMove(Vector2 pos, Vector2 deltaPos) => _scroll += deltaPos.Y / PixelScale;

    public override bool ScrollsByKeys => true;

    public override void ScrollByKeys(float points) => _scroll += points;

    public override void OnWheel(float wheel) => _scroll -= wheel * NotchPoints;

    public override void OnLayout()
    {
        var room = Size(inPoints: true);
        var count = Math.Max(1, (int)((room.X - Gap) / (WantedWidth + Gap)));
        var width = MathF.Floor((room.X - Gap) / count) - Gap;
        _columns.Clear();
        for (var i = 0; i < count; i++)
            _columns.Add(Gap);
        foreach (var child in SceneObject.Children)
        {
            if (child.Get<Control>() is not { } card)
                continue;
            var column = _columns.IndexOf(_columns.Min());
            card.DesignSize = card.DesignSize with { X = width };
            (card.BorderMin, card.BorderMax) = (new(Gap + (column * (width + Gap)), 0), new(0, _columns[column] - _scroll));
            _columns[column] += card.DesignSize.Y + Gap;
        }

        _scroll = Math.Clamp(_scroll, 0, Math.Max(0, _columns.Max() - room.Y));
    }
}
