using System.Numerics;

namespace Ostrel;

/// <summary>A dialog: a box with a title, a message and one to three buttons over everything else.</summary>
/// <remarks>
/// It answers once for each showing, by a button or the back key. The box is as high as its texts need, and as large as designed wherever the
/// window has the room. Lengths are in points.
/// </remarks>
public partial class Alert : Panel
{
    public const string ButtonOk = "ButtonOk";
    public const string ButtonOther = "ButtonOther";
    public const string ButtonCancel = "ButtonCancel";
    public const string ButtonBack = "ButtonBack";

    private Vector2 initialTitleDesignSize;
    private Vector2 initialBoxDesignSize;
    private Vector2 initialTextBorderMax;
    private Vector2 initialTextBorderMin;
    private bool awakeComplete;
    private IPanelAnimation? alertAnimation;
    private bool _isKey;

    /// <summary>Takes what the user has pressed: the name of the button, or "ButtonBack". Without it a press closes the dialog.</summary>
    public Action<string>? OnAlert { get; set; }

    /// <summary>Its name in the statistics.</summary>
    public string? type { get; set; }

    // The parts; a template may lack any.
    public SpriteText? alertTitle { get; set; }
    public SpriteText? alertText { get; set; }
    public Button? buttonOk { get; set; }
    public SpriteText? buttonOkCaption { get; set; }
    public Button? buttonOther { get; set; }
    public SpriteText? buttonOtherCaption { get; set; }
    public Button? buttonCancel { get; set; }
    public SpriteText? buttonCancelCaption { get; set; }
    public Control? boxControl { get; set; }
    public Control? titleControl { get; set; }
    public Control? messageControl { get; set; }

    /// <summary>The back key is told as such and presses no button.</summary>
    public bool ReportBack { get; set; }

    /// <summary>0 closed, 1 open.</summary>
    public float AppearanceProgress
    {
        get;
        set
        {
            // It is told in every frame, also at rest.
            if (field == value && value is OPENED or CLOSED)
                return;
            field = value;
            alertAnimation?.UpdateAnimationState(value);
        }
    }

    public string? Title
    {
        get => alertTitle?.Text;
        set
        {
            if (alertTitle == null)
                return;
            alertTitle.Text = value ?? "";
            UpdateLayout();
        }
    }

    public string? Text
    {
        get => alertText?.Text;
        set
        {
            if (alertText == null)
                return;
            alertText.Text = value ?? "";
            UpdateLayout();
        }
    }

    public string? OkTitle
    {
        get => buttonOkCaption?.Text;
        set => SetCaption(buttonOk, buttonOkCaption, value);
    }

    /// <summary>Without it the dialog has no second way to agree.</summary>
    public string? OtherTitle
    {
        get => buttonOtherCaption?.Text;
        set
        {
            buttonOther?.SetActive(!string.IsNullOrEmpty(value));
            SetCaption(buttonOther, buttonOtherCaption, value);
        }
    }

    public string? CancelTitle
    {
        get => buttonCancelCaption?.Text;
        set => SetCaption(buttonCancel, buttonCancelCaption, value);
    }

    /// <summary>Answers. The dialog closes, by whoever takes the answer or by itself.</summary>
    public virtual void CloseAction(string action)
    {
        // A box on its way out has answered already.
        if (IsClosing || IsClosed)
            return;
        if (OnAlert == null)
            Close();
        else
            OnAlert(action);
    }

    public override void OnBackButtonPressed()
    {
        _isKey = true;
        if (ReportBack)
            CloseAction(ButtonBack);
        else if ((buttonCancel ?? buttonOk) is { } button)
            button.OnButtonClick?.Invoke(button);
        else
            Close();
        _isKey = false;
    }

    /// <summary>Answers as the back key does and is gone at once.</summary>
    public void CloseImmediately()
    {
        var time = OpeningTime;
        OpeningTime = 0;
        OnBackButtonPressed();
        OpeningTime = time;
    }

    public override bool NeedRedraw(float animationState) => true;

    protected override void OnCreate()
    {
        base.OnCreate();
        alertAnimation = SceneObject.Get<IPanelAnimation>();
        alertAnimation?.Init(boxControl?.DesignSize ?? default);
        Wire(buttonOk);
        Wire(buttonOther);
        Wire(buttonCancel);
        initialTitleDesignSize = titleControl?.DesignSize ?? default;
        _fittedSize = initialBoxDesignSize = boxControl?.DesignSize ?? default;
        (initialTextBorderMax, initialTextBorderMin) = (alertText?.BorderMax ?? default, alertText?.BorderMin ?? default);
        awakeComplete = true;
        UpdateLayout();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (Orientation.HasInstance)
            Orientation.Instance!.OrientationChanged += OnOrientationChanged;

        // A touch in progress doesn't carry into the dialog.
        MouseManager.ResetState();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (Orientation.HasInstance)
            Orientation.Instance!.OrientationChanged -= OnOrientationChanged;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsOpened && Input.Down(Key.Return) && Input.Composition.Text.Length == 0 && buttonOk is { MouseControl: true } && !HasKeyboard()
            && MouseManager.FocusControl is not EditText { OnReturn: not null })
            buttonOk.OnButtonClick?.Invoke(buttonOk);
    }

    protected override void WillOpen()
    {
        base.WillOpen();
        Layout(parent);
        Root?.SetKeyboardStart(this, () => buttonCancel ?? buttonOk);

        // Its way begins once its size is known. Nothing else may place it in this frame, and it would be seen at its end for a moment.
        if (alertAnimation == null)
            return;
        alertAnimation.UpdateAnimationState(AppearanceProgress);
        Layout(parent);
    }

    protected override void UpdateAppearanceProgress(float animationState)
    {
        AppearanceProgress = animationState;
        if (alertAnimation == null)
            alpha = animationState;
    }

    /// <summary>Whoever has gone through it by keyboard is again where he was.</summary>
    protected override void DidClose()
    {
        var root = HasKeyboard() ? Root : null;
        base.DidClose();
        root?.LeadKeyboardBack(null);
    }

    private BaseInterface? Root
    {
        get
        {
            Control? at = this;
            while (at is not (null or BaseInterface))
                at = at.parent;
            return at as BaseInterface;
        }
    }

    /// <summary>The user has gone to one of its buttons by keyboard, which takes the key then.</summary>
    private bool HasKeyboard()
    {
        for (Control? target = Root?.KeyboardControl as Button; target != null; target = target.parent)
            if (target == this)
                return true;
        return false;
    }

    private void Wire(Button? button)
    {
        if (button == null)
            return;
        button.OnButtonClick = pressed =>
        {
            // The second click of an impatient user isn't meant for a dialog that comes in only now.
            if (IsOpened || _isKey)
                CloseAction(pressed.SceneObject.Name);
        };
    }
}
