namespace Ostrel.NoctovaPro;

/// <summary>Fades from one page of the intro to another: the old one leaves in the first half of the time, the new one comes in the second.</summary>
public sealed class IntroAnimator : Component
{
    // So far aside that a page can be laid out without being seen.
    private const float AsideWidths = 5;

    private readonly AnimatedFloat _animatedFloat = new();
    private IReadOnlyList<IntroPage> _pages = [];
    private int _curPage;
    private int _nextPage;
    private bool _isEnded;

    /// <summary>Covers the pages and takes all touches. Set in the template.</summary>
    public Control BlockPanel { get; set; } = null!;

    /// <summary>Seconds of one half.</summary>
    public float AnimTime { get; set; } = 0.2f;

    public void Init(IReadOnlyList<IntroPage> pages)
    {
        _pages = pages;
        _animatedFloat.OnFinish = EndAnimation;
    }

    /// <param name="immediately">While the panel itself is on its way nobody would see the change.</param>
    public void StartAnimation(int curPage, int nextPage, bool immediately = false)
    {
        if (_animatedFloat.Processing)
        {
            // The page that was to come hasn't been read: the one that was leaving goes on to leave.
            Hide(_pages[_nextPage]);
            curPage = _curPage;
        }

        BlockPanel.SetActive(true);
        (_curPage, _nextPage) = (curPage, nextPage);
        var (leaving, coming) = (_pages[curPage], _pages[nextPage]);
        leaving.Alpha = 1;
        leaving.WillClose();
        ShowPage(coming, false);
        coming.Alpha = 1;
        coming.SetActive(true);
        coming.WillOpen();
        coming.Layout(coming.Parent);
        coming.Alpha = 0;
        ShowPage(coming, true);
        _animatedFloat.StartAnimation(0, 1, Curve.NonLinear, immediately ? 0 : 2 * AnimTime);
    }

    /// <summary>From here on nothing is to be answered.</summary>
    public void EndIntro()
    {
        _isEnded = true;
        BlockPanel.SetActive(true);
    }

    protected override void OnLateUpdate()
    {
        if (_animatedFloat.Processing)
            Animate();
    }

    private void Animate()
    {
        _animatedFloat.Update(Clock.Delta);
        if (!_animatedFloat.Processing)
            return;
        var progress = _animatedFloat.Progress;
        if (progress < 0.5f)
            _pages[_curPage].Alpha = 1 - (2 * progress);
        else
            (_pages[_curPage].Alpha, _pages[_nextPage].Alpha) = (0, 2 * (progress - 0.5f));
    }

    private void EndAnimation()
    {
        BlockPanel.SetActive(_isEnded);
        Hide(_pages[_curPage]);
        _pages[_nextPage].Alpha = 1;
    }

    private static void Hide(IntroPage page)
    {
        page.Alpha = 0;
        page.SetActive(false);
    }

    private static void ShowPage(IntroPage page, bool show)
    {
        var aside = show ? 0 : AsideWidths * (page.Parent?.Size(inPoints: true).X ?? 0);
        (page.BorderMin, page.BorderMax) = (page.BorderMin with { X = -aside }, page.BorderMax with { X = aside });
    }
}
