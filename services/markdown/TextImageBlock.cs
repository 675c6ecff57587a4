using Ostrel.Service.Media;

namespace Ostrel.Markdown;

/// <summary>A picture between paragraphs; its text stands below it.</summary>
/// <param name="hasText">The picture's description stands there too, not only whom it is owed to.</param>
public sealed class TextImageBlock(string text, string imageId, bool hasText) : BaseBlock(text)
{
    public string ImageId { get; } = imageId;
    public bool HasText { get; } = hasText;

    /// <summary>Null until it is found among the pictures of the text, and when it isn't there.</summary>
    public MediaItem<ImageContent>? Image { get; private init; }

    public override IBlock ReplaceText(string text) => SetImage(Image, text);
    public TextImageBlock SetImage(MediaItem<ImageContent>? image, string text) => new(text, ImageId, HasText) { Image = image };
}
