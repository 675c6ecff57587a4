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
    public Control PictureControl { get; set; } = null!;
    public MediaPicture Picture { get; set; } = null!;
    public SpriteText Title { get; set; } = null!;
    public Button QuizButton { get; set; } = null!;

    /// <summary>The picture's height for a width of 1.</summary>
    public float QuizAspect { get; set; } = 9f / 16;

    public bool HasData { get; private set; }

    public void Init(NewsQuizData quizData, IMediaDataProvider? mediaDataProvider)
    {
        HasData = true;
        Title.Text = quizData.Title;
        QuizButton.SetTitle(quizData.ButtonText);
        QuizButton.OnButtonClick = _ => Service.Links.OpenURLManager.OpenURL(quizData.Url);
        if (quizData.MediaItem?.Content != null && mediaDataProvider != null)
            Picture.Initialize(quizData.MediaItem, mediaDataProvider);
        Fit(_width);
    }

    /// <summary>Needs the width of its list, in points, and then knows its height.</summary>
    public void Fit(float width)
    {
        _width = width;
        if (!HasData || width <= 0)
            return;
        var room = width - (2 * Margin);
        var height = EvenSize(WholePixel(room * QuizAspect));
        PictureControl.DesignSize = new(0, height);
        Title.SetExpectedWidthAndHeight(room - (2 * Gap), Title.GetTextSizeSimple(TwoLines).Y + 1);
        Title.BorderMax = Title.BorderMax with { Y = height + Gap };
        DesignSize = new(0, height + Gap + Title.DesignSize.Y + Gap + QuizButton.DesignSize.Y + Gap + Margin);
    }
}
