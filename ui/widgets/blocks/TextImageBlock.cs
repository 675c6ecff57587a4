/*
 * Fits a picture and its caption into a given width, with a height limit for the picture. Init
 * takes the text and the picture's aspect from the markdown block. UpdateSize then sizes the
 * picture, wraps the caption below it and stores the total in DesignSize, which Height returns, so
 * Height is current only after UpdateSize.
 */
using System.Numerics;
using Ostrel.Interface.Media;
using Ostrel.Markdown;
using Ostrel.Service.Media;

namespace Ostrel.Interface.Blocks;

/// <summary>Shows a picture of an article with its caption.</summary>
public sealed class TextImageBlock : TextInfoBlock
{
    public Control? ContentContainer { get; set; }
    public Control? MediaPictureContainer { get; set; }
    public Scaler? Picture { get; set; }
    public MediaPicture? MediaPicture { get; set; }

    /// <summary>Between picture and caption.</summary>
    public float SpaceBeforeText { get; set; }

    /// <summary>The picture's height for a width of 1.</summary>
    public float ImageAspect { get; set; } = 9f / 16;

    /// <summary>Set before <see cref="Init"/>.</summary>
    public IMediaDataProvider? MediaDataProvider { get; set; }

    public override float TopSpace
    {
        get => ContentContainer?.BorderMax.Y ?? 0;
        set => SetTop(ContentContainer, value);
    }

    public override float BottomSpace
    {
        get => ContentContainer?.BorderMin.Y ?? 0;
        set => SetBottom(ContentContainer, value);
    }

    public override float Height => DesignSize.Y;

    public override void Init(IBlock block)
    {
        base.Init(block);
        if (MediaDataProvider == null || block is not Markdown.TextImageBlock { Image: { Content.Thumbnails: [var file, ..] } image })
            return;
        // A side of 0 would make the aspect 0 or infinite, and UpdateSize divides by it; the
        // earlier value stays instead.
        if (file is { Width: > 0, Height: > 0 })
            ImageAspect = (float)file.Height / file.Width;
        MediaPicture?.Initialize(image, MediaDataProvider);
    }

    public override void UpdateSize(float width, float height)
    {
        if (ContentContainer is not { } container || MediaPictureContainer is not { } place)
            return;
        var room = EvenSize(width - container.BorderMin.X - container.BorderMax.X);
        // Leaving EvenSize aside, room 400 and aspect 0.5 give 300 by 150 for a height of 150, and
        // 400 by 200 for a height of 300.
        place.DesignSize = new Vector2(Math.Min(EvenSize(height / ImageAspect), room), Math.Min(EvenSize(room * ImageAspect), height));
        Picture?.DesignSize = place.DesignSize;
        Wrap(room);
        SetTop(Text, place.DesignSize.Y + SpaceBeforeText);
        // The caption's top border already holds the picture's height and SpaceBeforeText, so the
        // picture is not added again.
        var inside = Text is { Text.Length: > 0 } caption ? caption.DesignSize.Y + caption.BorderMin.Y + caption.BorderMax.Y : place.DesignSize.Y;
        container.DesignSize = container.DesignSize with { Y = inside };
        DesignSize = DesignSize with { Y = inside + container.BorderMin.Y + container.BorderMax.Y };
        Picture?.ModeProgress = 1;
    }
}
