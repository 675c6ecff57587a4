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

    public SpriteText description { get; set; } = null!;
    public SpriteText question { get; set; } = null!;
    public SpriteText conclusion { get; set; } = null!;
    public Control answerContainer { get; set; } = null!;
    public Template? answerTemplate { get; set; }

    // Points.
    public int maxAvailableWidth { get; set; } = 400;
    public int descriptionButtomOffset { get; set; } = 8;
    public int questionButtomOffset { get; set; } = 20;
    public int answerButtomOffset { get; set; } = 8;

    public void Init(string descriptionText, string questionText, string conclusionText, string[] answers)
    {
        (description.Text, question.Text, conclusion.Text) = (descriptionText, questionText, conclusionText);
        foreach (var old in _answers)
            old.SceneObject.Destroy();
        _answers.Clear();
        foreach (var answer in answers)
        {
            if (answerTemplate?.Create(answerContainer.SceneObject).Get<Button>() is not { } button)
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
        if (!_needLayout && size == _prevSize)
            return;
        (_needLayout, _prevSize) = (false, size);
        var width = Math.Min(EvenSize(Size(true).X), maxAvailableWidth);
        foreach (var text in (ReadOnlySpan<SpriteText>)[description, question, conclusion])
            text.SetExpectedWidth(width);
        question.BorderMax = question.BorderMax with { Y = WholePixel(description.DesignSize.Y + descriptionButtomOffset) };
        answerContainer.BorderMax = answerContainer.BorderMax with { Y = WholePixel(question.BorderMax.Y + question.DesignSize.Y + questionButtomOffset) };
        var top = 0f;
        foreach (var answer in _answers)
        {
            answer.BorderMax = answer.BorderMax with { Y = top };
            top += answer.DesignSize.Y + answerButtomOffset;
        }

        answerContainer.DesignSize = new(width, Math.Max(0, top - answerButtomOffset));
        DesignSize = DesignSize with { Y = answerContainer.BorderMax.Y + answerContainer.DesignSize.Y };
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
        foreach (var asked in (ReadOnlySpan<Control>)[description, question, answerContainer])
            asked.SetActive(!isAnswered);
        conclusion.SetActive(isAnswered);
    }
}
