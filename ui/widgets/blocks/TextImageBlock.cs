using System.Numerics;
using Ostrel.Interface.Media;
using Ostrel.Markdown;
using Ostrel.Service.Media;

namespace Ostrel.Interface.Blocks;

/// <summary>Shows a picture of an article with its caption.</summary>
public sealed class TextImageBlock : TextInfoBlock
{
    public Control? _contentContainer { get; set; }
    public Control? _mediaPictureContainer { get; set; }
    public Scaler? _picture { get; set; }
    public MediaPicture? _mediaPicture { get; set; }

    /// <summary>Between picture and caption.</summary>
    public float _spaceBeforeText { get; set; }

    /// <summary>The picture's height for a width of 1.</summary>
    public float _imageAspect { get; set; } = 9f / 16;

    /// <summary>Set before <see cref="Init"/>.</summary>
    public IMediaDataProvider? MediaDataProvider { get; set; }

    public override float TopSpace
    {
        get => _contentContainer?.BorderMax.Y ?? 0;
        set => SetTop(_contentContainer, value);
    }

    public override float BottomSpace
    {
        get => _contentContainer?.BorderMin.Y ?? 0;
        set => SetBottom(_contentContainer, value);
    }

    public override float Height => DesignSize.Y;

    public override void Init(IBlock block)
    {
        base.Init(block);
        if (MediaDataProvider == null || block is not Markdown.TextImageBlock { Image: { Content.Thumbnails: [var file, ..] } image })
            return;
        if (file is { Width: > 0, Height: > 0 })
            _imageAspect = (float)file.Height / file.Width;
        _mediaPicture?.Initialize(image, MediaDataProvider);
    }

    public override void UpdateSize(float width, float height)
    {
        if (_contentContainer is not { } container || _mediaPictureContainer is not { } place)
            return;
        var room = EvenSize(width - container.BorderMin.X - container.BorderMax.X);
        place.DesignSize = new Vector2(Math.Min(EvenSize(height / _imageAspect), room), Math.Min(EvenSize(room * _imageAspect), height));
        _picture?.DesignSize = place.DesignSize;
        Wrap(room);
        SetTop(text, place.DesignSize.Y + _spaceBeforeText);
        var inside = text is { Text.Length: > 0 } caption ? caption.DesignSize.Y + caption.BorderMin.Y + caption.BorderMax.Y : place.DesignSize.Y;
        container.DesignSize = container.DesignSize with { Y = inside };
        DesignSize = DesignSize with { Y = inside + container.BorderMin.Y + container.BorderMax.Y };
        _picture?.ModeProgress = 1;
    }
}
