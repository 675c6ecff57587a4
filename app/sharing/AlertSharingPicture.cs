using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Shows a card before it is shared: over its texts and buttons, and beside them where the window is wide. The picture is the dialog's own.</summary>
public sealed class AlertSharingPicture : Alert
{
    private const float Inside = 24, TextWidth = 312, MostSide = 560;

    private Texture? _picture;

    // From the template.
    public Sprite Image { get; set; } = null!;

    public void Show(Texture picture)
    {
        _picture = picture;
        Image.SetTexture(picture, sync: true);
    }

    protected override void UpdateInnerLayout()
    {
        var room = Size(true) - (2 * BoxOuterBorders);
        var isWide = room.X > room.Y && room.X >= (3 * Inside) + TextWidth + (room.Y / 2);
        if (isWide)
            PlaceBeside(room);
        else
            PlaceAbove(room);
        SceneObject.Get<IPanelAnimation>()?.Init(BoxControl!.DesignSize);
    }

    protected override void OnDestroy()
    {
        _picture?.Dispose();
        base.OnDestroy();
    }

    private void PlaceBeside(Vector2 room)
    {
        var side = WholePixel(Math.Min(MostSide, Math.Min(room.Y - (2 * Inside), room.X - (3 * Inside) - TextWidth)));
        (Image.Anchor, Image.BorderMin, Image.BorderMax, Image.DesignSize) = ([AnchorRule.MIN_SIDE, AnchorRule.CENTER], new(Inside, 0), default, new(side));
        SetTextsLeft(side + Inside);
        SetAlertBoxSizes(side + (3 * Inside) + TextWidth, room.Y, 0, 0);

        // The message begins below the title, the buttons stand at the lower edge.
        var height = side + (2 * Inside);
        MessageControl!.BorderMin = MessageControl.BorderMin with { Y = height - BoxControl!.DesignSize.Y };
        BoxControl.DesignSize = new(side + (3 * Inside) + TextWidth, height);
    }

    private void PlaceAbove(Vector2 room)
    {
        SetTextsLeft(0);
        var width = Math.Min(room.X, MostSide + (2 * Inside));
        SetAlertBoxSizes(width, room.Y, 0, 0);
        var texts = BoxControl!.DesignSize.Y;
        var side = WholePixel(Math.Min(width - (2 * Inside), room.Y - texts - Inside));
        (Image.Anchor, Image.BorderMin, Image.BorderMax, Image.DesignSize) = ([AnchorRule.CENTER, AnchorRule.MAX_SIDE], default, new(0, Inside), new(side));
        TitleControl!.BorderMax = TitleControl.BorderMax with { Y = side + Inside };
        MessageControl!.BorderMax = MessageControl.BorderMax with { Y = MessageControl.BorderMax.Y + side + Inside };
        BoxControl.DesignSize = new(width, texts + side + Inside);
    }

    /// <summary>Title, message and buttons end at the right edge of the box.</summary>
    private void SetTextsLeft(float left)
    {
        foreach (var part in (Control[])[TitleControl!, MessageControl!, OkButton!.Parent!])
            part.BorderMin = part.BorderMin with { X = left + (part == OkButton.Parent ? Inside : 0) };
        (TitleControl!.BorderMax, MessageControl!.BorderMin) = (default, MessageControl.BorderMin with { Y = 0 });
    }
}
