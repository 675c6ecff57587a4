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

    private Vector2 _initialTitleDesignSize;
    private Vector2 _initialBoxDesignSize;
    private Vector2 _initialTextBorderMax;
    private Vector2 _initialTextBorderMin;
    private bool _awakeComplete;
    private IPanelAnimation? _alertAnimation;
    private bool _isKey;

    /// <summary>Takes what the user has pressed: the name of the button, or "ButtonBack". Without it a press closes the dialog.</summary>
    public Action<string>? OnAlert { get; set; }

    /// <summary>Its name in the statistics.</summary>
    public string? Type { get; set; }

    // The parts; a template may lack any.
    public SpriteText? AlertTitle { get; set; }
    public SpriteText? AlertText { get; set; }
    public Button? OkButton { get; set; }
    public SpriteText? OkCaption { get; set; }
    public Button? OtherButton { get; set; }
    public SpriteText? OtherCaption { get; set; }
    public Button? CancelButton { get; set; }
    public SpriteText? CancelCaption { get; set; }
    public Control? BoxControl { get; set; }
    public Control? TitleControl { get; set; }
    public Control? MessageControl { get; set; }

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
            _alertAnimation?.UpdateAnimationState(value);
        }
    }

    public string? Title
    {
        get => AlertTitle?.Text;
        set
        {
            if (AlertTitle == null)
                return;
            AlertTitle.Text = value ?? "";
            UpdateLayout();
        }
    }

    public string? Text
    {
        get => AlertText?.Text;
        set
        {
            if (AlertText == null)
                return;
            AlertText.Text = value ?? "";
            UpdateLayout();
        }
    }

    public string? OkTitle
    {
        get => OkCaption?.Text;
        set => SetCaption(OkButton, OkCaption, value);
    }

    /// <summary>Without it the dialog has no second way to agree.</summary>
    public string? OtherTitle
    {
        get => OtherCaption?.Text;
        set
        {
            OtherButton?.SetActive(!string.IsNullOrEmpty(value));
            SetCaption(OtherButton, OtherCaption, value);
        }
    }

    public string? CancelTitle
    {
        get => CancelCaption?.Text;
        set => SetCaption(CancelButton, CancelCaption, value);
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
        else if ((CancelButton ?? OkButton) is { } button)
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
        _alertAnimation = SceneObject.Get<IPanelAnimation>();
        _alertAnimation?.Init(BoxControl?.DesignSize ?? default);
        Wire(OkButton);
        Wire(OtherButton);
        Wire(CancelButton);
        _initialTitleDesignSize = TitleControl?.DesignSize ?? default;
        _fittedSize = _initialBoxDesignSize = BoxControl?.DesignSize ?? default;
        (_initialTextBorderMax, _initialTextBorderMin) = (AlertText?.BorderMax ?? default, AlertText?.BorderMin ?? default);
        _awakeComplete = true;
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
        if (IsOpened && Input.Down(Key.Return) && Input.Composition.Text.Length == 0 && OkButton is { MouseControl: true } && !HasKeyboard()
            && MouseManager.FocusControl is not EditText { OnReturn: not null })
            OkButton.OnButtonClick?.Invoke(OkButton);
    }

    protected override void WillOpen()
    {
        base.WillOpen();
        Layout(Parent);
        Root?.SetKeyboardStart(this, () => CancelButton ?? OkButton);

        // Its way begins once its size is known. Nothing else may place it in this frame, and it would be seen at its end for a moment.
        if (_alertAnimation == null)
            return;
        _alertAnimation.UpdateAnimationState(AppearanceProgress);
        Layout(Parent);
    }

    protected override void UpdateAppearanceProgress(float animationState)
    {
        AppearanceProgress = animationState;
        if (_alertAnimation == null)
            Alpha = animationState;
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
                at = at.Parent;
            return at as BaseInterface;
        }
    }

    /// <summary>The user has gone to one of its buttons by keyboard, which takes the key then.</summary>
    private bool HasKeyboard()
    {
        for (Control? target = Root?.KeyboardControl as Button; target != null; target = target.Parent)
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
