using System.Numerics;

namespace Ostrel;

// Selection, and what moves with it.
public partial class AnimatedTabControl
{
    private readonly AnimatedFloat animatedFloat = new();

    // The tab that the highlight moved to last.
    private CheckBox? previousSelected;
    private string unSelected = "";

    // Beside the tab that is left and the new one; none where there is no separator or where both share it.
    private Control? prevSepL;
    private Control? prevSepR;
    private Control? currSepL;
    private Control? currSepR;

    // In tabs: where the highlight goes, and how far behind that it began.
    private float startBorder;
    private float animBorder;

    /// <summary>The highlight begins to move to this tab.</summary>
    public Action<TabControl, CheckBox>? OnTabAnimationStart { get; set; }

    /// <summary>It has arrived.</summary>
    public Action<TabControl, CheckBox>? OnTabAnimationFinish { get; set; }

    /// <summary>Marks the selected tab. Its destination is this control, so that a drag from there selects the tabs that it reaches.</summary>
    public BridgeControl? slider { get; set; }

    /// <summary>Seconds.</summary>
    public float animationTime { get; set; } = 0.25f;

    /// <summary>Number i stands between the tabs i and i + 1.</summary>
    public List<Control> separators { get; } = [];

    public override void SelectElement(CheckBox? element, bool animation)
    {
        if (element == null)
            return;
        slider?.SetActive(true);
        (unSelected, Selected) = (Selected, element.SceneObject.Name);
        if (GetSelected() is not { } selected)
            return;
        TurnOn(selected);
        if (selected != previousSelected)
            FinishFade();
        EnableSeparators(false);
        MoveHighlight(selected, animation);
    }

    /// <summary>A name that no tab has changes nothing.</summary>
    public override void SelectElement(string name, bool animation)
    {
        if (elements.TryGetValue(name, out var element))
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
        slider?.SetActive(enable);
        EnableSeparators(!enable);
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        if (animatedFloat.Processing || (slider is { IsRunning: true } && slider.HitTest(pos)))
            return;
        foreach (var (_, element) in elements)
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
        if (!animatedFloat.Processing)
            return;
        PlaceHighlight(startBorder + (animatedFloat.Update(Clock.Delta) * animBorder));
        Fade(animatedFloat.Progress);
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
        if (element == previousSelected)
            return;
        OnTabAnimationStart?.Invoke(this, element);
        var isFirst = previousSelected == null;
        startBorder = element.BorderMin.X;
        animBorder = (slider?.BorderMin.X ?? startBorder) - startBorder;
        FindSeparators(isFirst ? null : IndexOf(unSelected), IndexOf(Selected));
        previousSelected = element;
        if (isFirst)
            animatedFloat.OnFinish = TellArrival;
        var duration = animation ? animationTime : 0;
        if (duration == 0)
        {
            PlaceHighlight(startBorder);
            Fade(1);
        }

        animatedFloat.StartAnimation(0, 1, Curve.NonLinear, duration);

        // What is selected at first is simply there.
        if (isFirst && duration > 0)
            animatedFloat.Update(duration);
    }

    private void TellArrival()
    {
        if (GetSelected() is { } selected)
            OnTabAnimationFinish?.Invoke(this, selected);
    }

    private void FindSeparators(int? previous, int? current)
    {
        (prevSepL, prevSepR) = (Separator(previous - 1), Separator(previous));
        (currSepL, currSepR) = (Separator(current - 1), Separator(current));

        // Between two neighbours it stays hidden.
        if (prevSepL == currSepR)
            (prevSepL, currSepR) = (null, null);
        if (prevSepR == currSepL)
            (prevSepR, currSepL) = (null, null);
        Fade(0);
    }

    private Control? Separator(int? index) => index is { } i && i >= 0 && i < separators.Count ? separators[i] : null;

    /// <param name="share">Of the way from the previous tab to the new one.</param>
    private void Fade(float share)
    {
        SetAlpha(prevSepL, share);
        SetAlpha(prevSepR, share);
        SetAlpha(currSepL, 1 - share);
        SetAlpha(currSepR, 1 - share);
    }

    // A new way begins before the last one has ended.
    private void FinishFade()
    {
        if (animatedFloat.Processing)
            Fade(1);
    }

    private void PlaceHighlight(float border)
    {
        if (slider != null)
            slider.BorderMin = slider.BorderMin with { X = border };
    }

    private static void SetAlpha(Control? control, float alpha)
    {
        if (control != null)
            control.alpha = alpha;
    }
}
