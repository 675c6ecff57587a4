using System.Numerics;

namespace Ostrel;

// Selection, and what moves with it.
public partial class AnimatedTabControl
{
    private readonly AnimatedFloat _animatedFloat = new();

    // The tab that the highlight moved to last.
    private CheckBox? _previousSelected;
    private string _unSelected = "";

    // Beside the tab that is left and the new one; none where there is no separator or where both share it.
    private Control? _prevSepL;
    private Control? _prevSepR;
    private Control? _currSepL;
    private Control? _currSepR;

    // In tabs: where the highlight goes, and how far behind that it began.
    private float _startBorder;
    private float _animBorder;

    /// <summary>The highlight begins to move to this tab.</summary>
    public Action<TabControl, CheckBox>? OnTabAnimationStart { get; set; }

    /// <summary>It has arrived.</summary>
    public Action<TabControl, CheckBox>? OnTabAnimationFinish { get; set; }

    /// <summary>Marks the selected tab. Its destination is this control, so that a drag from there selects the tabs that it reaches.</summary>
    public BridgeControl? Slider { get; set; }

    /// <summary>Seconds.</summary>
    public float AnimationTime { get; set; } = 0.25f;

    /// <summary>Number i stands between the tabs i and i + 1.</summary>
    public List<Control> Separators { get; } = [];

    public override void SelectElement(CheckBox? element, bool animation)
    {
        if (element == null)
            return;
        Slider?.SetActive(true);
        (_unSelected, Selected) = (Selected, element.SceneObject.Name);
        if (GetSelected() is not { } selected)
            return;
        TurnOn(selected);
        if (selected != _previousSelected)
            FinishFade();
        EnableSeparators(false);
        MoveHighlight(selected, animation);
    }

    /// <summary>A name that no tab has changes nothing.</summary>
    public override void SelectElement(string name, bool animation)
    {
        if (Elements.TryGetValue(name, out var element))
            SelectElement(element, animation);
        else
            Log.Error($"AnimatedTabControl: there is no tab \"{name}\"");
    }

    /// <summary>Shows or hides the separators beside the selected tab.</summary>
    public void EnableSeparators(bool enable)
    {
        if (IndexOf(Selected) is not { } index)
            return;
        SetAlpha(Separator(index - 1), enable ? 1 : 0);
        SetAlpha(Separator(index), enable ? 1 : 0);
    }

    /// <summary>False leaves a row in which nothing looks selected.</summary>
    public void EnableTab(bool enable)
    {
        GetSelected()?.SetOn(enable);
        Slider?.SetActive(enable);
        EnableSeparators(!enable);
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        if (_animatedFloat.Processing || (Slider is { IsRunning: true } && Slider.HitTest(pos)))
            return;
        foreach (var (_, element) in Elements)
        {
            if (!element.IsRunning || !element.HitTest(pos))
                continue;
            OnButtonClick(element);
            return;
        }
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (!_animatedFloat.Processing)
            return;
        PlaceHighlight(_startBorder + (_animatedFloat.Update(Clock.Delta) * _animBorder));
        Fade(_animatedFloat.Progress);
    }

    protected override void OnButtonClick(Button sender)
    {
        if (sender is not CheckBox element)
            return;
        if (element == GetSelected())
        {
            // The touch has just turned it off.
            element.SetOn(true);
            return;
        }

        if (ShouldSelect == null)
            Choose(element);
        else
            ShouldSelect(element.SceneObject.Name, select => Answer(element, select));
    }

    private void Answer(CheckBox element, bool select)
    {
        // The answer may come when the screen is gone.
        if (!this.IsAlive())
            return;
        if (select)
            Choose(element);
        else
            SelectElement(Selected, false);
    }

    private void Choose(CheckBox element)
    {
        SelectElement(element, true);
        if (GetSelected() is { } selected)
            OnElementSelected?.Invoke(this, selected);
    }

    private void MoveHighlight(CheckBox element, bool animation)
    {
        if (element == _previousSelected)
            return;
        OnTabAnimationStart?.Invoke(this, element);
        var isFirst = _previousSelected == null;
        _startBorder = element.BorderMin.X;
        _animBorder = (Slider?.BorderMin.X ?? _startBorder) - _startBorder;
        FindSeparators(isFirst ? null : IndexOf(_unSelected), IndexOf(Selected));
        _previousSelected = element;
        if (isFirst)
            _animatedFloat.OnFinish = TellArrival;
        var duration = animation ? AnimationTime : 0;
        if (duration == 0)
        {
            PlaceHighlight(_startBorder);
            Fade(1);
        }

        _animatedFloat.StartAnimation(0, 1, Curve.NonLinear, duration);

        // What is selected at first is simply there.
        if (isFirst && duration > 0)
            _animatedFloat.Update(duration);
    }

    private void TellArrival()
    {
        if (GetSelected() is { } selected)
            OnTabAnimationFinish?.Invoke(this, selected);
    }

    private void FindSeparators(int? previous, int? current)
    {
        (_prevSepL, _prevSepR) = (Separator(previous - 1), Separator(previous));
        (_currSepL, _currSepR) = (Separator(current - 1), Separator(current));

        // Between two neighbours it stays hidden.
        if (_prevSepL == _currSepR)
            (_prevSepL, _currSepR) = (null, null);
        if (_prevSepR == _currSepL)
            (_prevSepR, _currSepL) = (null, null);
        Fade(0);
    }

    private Control? Separator(int? index) => index is { } i && i >= 0 && i < Separators.Count ? Separators[i] : null;

    /// <param name="share">Of the way from the previous tab to the new one.</param>
    private void Fade(float share)
    {
        SetAlpha(_prevSepL, share);
        SetAlpha(_prevSepR, share);
        SetAlpha(_currSepL, 1 - share);
        SetAlpha(_currSepR, 1 - share);
    }

    // A new way begins before the last one has ended.
    private void FinishFade()
    {
        if (_animatedFloat.Processing)
            Fade(1);
    }

    private void PlaceHighlight(float border)
    {
        if (Slider != null)
            Slider.BorderMin = Slider.BorderMin with { X = border };
    }

    private static void SetAlpha(Control? control, float alpha)
    {
        if (control != null)
            control.Alpha = alpha;
    }
}
