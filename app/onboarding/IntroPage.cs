using Ostrel.Service;

namespace Ostrel.NoctovaPro;

/// <summary>One page of the first start: a picture, what it is about, and two answers. It fits itself to any window.</summary>
/// <remarks>Which page comes next isn't its business: it only says when it has its answer.</remarks>
public partial class IntroPage : Control
{
    private const string Pictures = "Textures/Interface/Intro";
    private const int LastSet = 5;

    private bool _init;
    private bool _needUpdateTexture;
    private Texture? _picture;

    /// <summary>The user has answered.</summary>
    public event Action? PagePassed;

    // From the template.
    public Control Content { get; set; } = null!;
    public SpriteText Title { get; set; } = null!;
    public SpriteText Subtitle { get; set; } = null!;
    public SpriteText? Description { get; set; }
    public MaskedSprite? Image { get; set; }
    public Button? FirstButton { get; set; }
    public Button? SecondButton { get; set; }

    /// <summary>File of the picture; empty for a page without one.</summary>
    public string ImageName { get; set; } = "";

    /// <summary>The page needs no answer any more.</summary>
    public virtual bool IsPassed { get; protected set; }

    /// <summary>The page is only a deed: it is done without being shown.</summary>
    public virtual bool IsSimple => false;

    /// <summary>What a simple page does.</summary>
    public virtual void SimpleAction() { }

    /// <summary>The page is about to be shown, or to leave.</summary>
    public virtual void WillOpen() { }
    public virtual void WillClose() { }

    public override void OnLayout()
    {
        base.OnLayout();
        if (!_init)
        {
            _init = true;
            Init();
        }

        if (_needUpdateTexture)
            UpdateTexture();
        ChangeLayout();
    }

    /// <summary>With the first layout.</summary>
    protected virtual void Init() => UpdateTexture();

    protected void Pass()
    {
        IsPassed = true;
        PagePassed?.Invoke();
    }

    /// <summary>Texts are measured anew with the next layout.</summary>
    protected void SetTexts(string title, string subtitle, string description, string first, string second)
    {
        (Title.Text, Subtitle.Text) = (title, subtitle);
        Description?.Text = description;
        FirstButton?.SetTitle(first);
        SecondButton?.SetTitle(second);
        _needLayout = true;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RemoteConfig.Instance?.OnFetchComplete += OnConfigurationFetched;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (RemoteConfig.HasInstance)
            RemoteConfig.Instance!.OnFetchComplete -= OnConfigurationFetched;
        Image?.OptionalTexture = null;
        Resources.Release(_picture);
    }

    private void OnConfigurationFetched() => _needUpdateTexture = true;

    /// <summary>One of six sets of pictures, chosen by the server. What a set lacks leaves a gap.</summary>
    private void UpdateTexture()
    {
        _needUpdateTexture = false;
        if (ImageName.Length == 0 || Image == null)
            return;
        var set = Math.Clamp(RemoteConfig.Instance?.GetValue<int>("intro_banner") ?? 0, 0, LastSet);
        var picture = Resources.Load<Texture>($"{Pictures}/var{set}/{ImageName}");
        Image.SetActive(picture != null);
        if (picture == _picture)
            return;
        if (picture != null)
            Image.SetTexture(picture);
        Resources.Release(_picture);
        _picture = picture;
    }
}
