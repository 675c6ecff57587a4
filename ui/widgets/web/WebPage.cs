using System.Numerics;
using Ostrel.Markdown;

namespace Ostrel;

/// <summary>A page as a text, or the address of one that only a browser can show.</summary>
internal sealed class WebPage : Control
{
    private Uri? _address;

    // From the template.
    public WebText Text { get; set; } = null!;
    public Control Card { get; set; } = null!;
    public SpriteText Host { get; set; } = null!;
    public Button OpenButton { get; set; } = null!;

    /// <summary>In pixels of the screen, from its upper left corner.</summary>
    public Rect Frame { get; set; }

    /// <summary>Gets the target of a link that was clicked.</summary>
    public Action<string>? LinkOpened { set => Text.LinkOpened = value; }

    public void ShowText(IReadOnlyList<IBlock> blocks)
    {
        Text.Show(blocks);
        Switch(Text);
    }

    public void ShowAddress(Uri address)
    {
        (_address, Host.Text) = (address, TagProcessing.ToLetters(address.Host));
        Switch(Card);
    }

    public void Clear() => Switch(null);

    /// <summary>Stands where its frame is, whatever it stands in.</summary>
    public override void Layout(Control? parent)
    {
        var middle = new Vector2(Frame.X + (Frame.Width / 2) - (Screen.Width / 2f), (Screen.Height / 2f) - Frame.Y - (Frame.Height / 2));
        DesignSize = new Vector2(Frame.Width, Frame.Height) / PixelScale;
        BorderMin = 2 * (middle - (parent?.PixelPosition ?? default)) / PixelScale;
        base.Layout(parent);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        OpenButton.OnButtonClick = _ => Platform.Open(_address!.AbsoluteUri);
    }

    private void Switch(Control? shown)
    {
        Text.SetActive(Text == shown);
        Card.SetActive(Card == shown);
    }
}
