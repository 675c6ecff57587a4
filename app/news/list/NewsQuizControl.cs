using Ostrel.Interface.Media;
using Ostrel.Service.Media;

namespace Ostrel.NoctovaPro;

/// <summary>The card of a quiz: picture, title and a button that opens its page.</summary>
public sealed class NewsQuizControl : Control
{
    private const float Margin = 20, Gap = 16;

    // A title gets no more.
    private const string TwoLines = "A\nA";

    private float _width;

    // From the template.
    public Control _pictureControl { get; set; } = null!;
    public MediaPicture _picture { get; set; } = null!;
    public SpriteText _title { get; set; } = null!;
    public Button _quizButton { get; set; } = null!;

    /// <summary>The picture's height for a width of 1.</summary>
    public float _quizAspect { get; set; } = 9f / 16;

    public bool HasData { get; private set; }

    public void Init(NewsQuizData quizData, IMediaDataProvider? mediaDataProvider)
    {
        HasData = true;
        _title.Text = quizData.Title;
        _quizButton.SetTitle(quizData.ButtonText);
        _quizButton.OnButtonClick = _ => Service.Links.OpenURLManager.OpenURL(quizData.Url);
        if (quizData.MediaItem?.Content != null && mediaDataProvider != null)
            _picture.Initialize(quizData.MediaItem, mediaDataProvider);
        Fit(_width);
    }

    /// <summary>Needs the width of its list, in points, and then knows its height.</summary>
    public void Fit(float width)
    {
        _width = width;
        if (!HasData || width <= 0)
            return;
        var room = width - (2 * Margin);
        var height = EvenSize(WholePixel(room * _quizAspect));
        _pictureControl.DesignSize = new(0, height);
        _title.SetExpectedWidthAndHeight(room - (2 * Gap), _title.GetTextSizeSimple(TwoLines).Y + 1);
        _title.BorderMax = _title.BorderMax with { Y = height + Gap };
        DesignSize = new(0, height + Gap + _title.DesignSize.Y + Gap + _quizButton.DesignSize.Y + Gap + Margin);
    }
}
