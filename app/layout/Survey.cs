using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Asks one question with a few answers, and thanks for the one that is given.</summary>
public class Survey : Control
{
    private readonly List<Button> _answers = [];
    private Vector2 _prevSize;
    private bool _needLayout;

    public delegate void SurveyPassedEventHandler(int number);

    /// <summary>Carries the number of the answer, from 0.</summary>
    public event SurveyPassedEventHandler? SurveyPassed;

    public SpriteText Description { get; set; } = null!;
    public SpriteText Question { get; set; } = null!;
    public SpriteText Conclusion { get; set; } = null!;
    public Control AnswerContainer { get; set; } = null!;
    public Template? AnswerTemplate { get; set; }

    // Points.
    public int MaxAvailableWidth { get; set; } = 400;
    public int DescriptionButtomOffset { get; set; } = 8;
    public int QuestionButtomOffset { get; set; } = 20;
    public int AnswerButtomOffset { get; set; } = 8;

    public void Init(string descriptionText, string questionText, string conclusionText, string[] answers)
    {
        (Description.Text, Question.Text, Conclusion.Text) = (descriptionText, questionText, conclusionText);
        foreach (var old in _answers)
            old.SceneObject.Destroy();
        _answers.Clear();
        foreach (var answer in answers)
        {
            if (AnswerTemplate?.Create(AnswerContainer.SceneObject).Get<Button>() is not { } button)
                continue;
            button.Anchor = [AnchorRule.BOTH_SIDE, AnchorRule.MAX_SIDE];
            button.OnButtonClick += OnAnswerClick;
            button.SetTitle(answer);
            _answers.Add(button);
        }

        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        SceneObject.SetLayer(SceneObject.Layer);
        ShowAnswered(false);
        _needLayout = true;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (!_needLayout && PixelSize == _prevSize)
            return;
        (_needLayout, _prevSize) = (false, PixelSize);
        var width = Math.Min(EvenSize(Size(true).X), MaxAvailableWidth);
        foreach (var text in (ReadOnlySpan<SpriteText>)[Description, Question, Conclusion])
            text.SetExpectedWidth(width);
        Question.BorderMax = Question.BorderMax with { Y = WholePixel(Description.DesignSize.Y + DescriptionButtomOffset) };
        AnswerContainer.BorderMax = AnswerContainer.BorderMax with { Y = WholePixel(Question.BorderMax.Y + Question.DesignSize.Y + QuestionButtomOffset) };
        var top = 0f;
        foreach (var answer in _answers)
        {
            answer.BorderMax = answer.BorderMax with { Y = top };
            top += answer.DesignSize.Y + AnswerButtomOffset;
        }

        AnswerContainer.DesignSize = new(width, Math.Max(0, top - AnswerButtomOffset));
        DesignSize = DesignSize with { Y = AnswerContainer.BorderMax.Y + AnswerContainer.DesignSize.Y };
    }

    private void OnAnswerClick(Button who)
    {
        var index = _answers.IndexOf(who);
        if (index < 0)
            return;
        SurveyPassed?.Invoke(index);
        ShowAnswered(true);
    }

    private void ShowAnswered(bool isAnswered)
    {
        foreach (var asked in (ReadOnlySpan<Control>)[Description, Question, AnswerContainer])
            asked.SetActive(!isAnswered);
        Conclusion.SetActive(isAnswered);
    }
}
