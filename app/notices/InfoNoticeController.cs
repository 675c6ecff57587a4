namespace Ostrel.NoctovaPro;

/// <summary>Shows notices one after the other. Each kind has a template of its own.</summary>
/// <remarks>One whose place isn't on the screen makes way for the others.</remarks>
public class InfoNoticeController : Control, IInfoNoticeController
{
    private const string BasePath = "Templates/Interface/InfoNotice";

    // Points: below stand the round button and, when the screen closes meanwhile, the main buttons.
    private const float AboveLowerEdge = 100;

    // The first one is on the screen.
    private readonly List<InfoNotice> _infoNotices = [];
    private readonly HashSet<InfoNotice> _removedNotices = [];

    public bool IsShowing { get; private set; }

    public void Show(InfoNoticeType infoNoticeType, string message, Control? sourceControl, bool needRefresh, Action? completion, float secondsToFind = 0)
    {
        if (needRefresh && _infoNotices is [{ IsShowing: true } head, ..] && IsSame(head, infoNoticeType, message))
        {
            head.Refresh();
            return;
        }

        if (Find(infoNoticeType, message) is { } known)
        {
            // One that was withdrawn before its turn is wanted again.
            _removedNotices.Remove(known);
            return;
        }

        if (string.IsNullOrEmpty(message) || Create(infoNoticeType, message, sourceControl, completion) is not { } notice)
            return;
        notice.SecondsToFind = secondsToFind;
        _infoNotices.Add(notice);
        if (!IsShowing)
            ShowNext();
    }

    public void Hide(InfoNoticeType infoNoticeType, string message, bool immediately)
    {
        if (Find(infoNoticeType, message) is not { } notice)
            return;
        if (notice.IsShowing)
            notice.Hide(immediately);
        else
            _removedNotices.Add(notice);
    }

    public float CalculateDisplayArea() =>
        IsShowing && _infoNotices is [{ InfoNoticeType: InfoNoticeType.MainScreen } head, ..] && head.IsAlive() ? head.GetDisplayArea() : 0;

    /// <summary>None while another screen covers it.</summary>
    private static Control? TimeMachine =>
        SceneObject.FindAny<MainScreenControlsRoot>() is { IsMainScreenInteractive: { } isSeen } sky && isSeen() ? sky.TimeMachine : null;

    protected override void OnCreate()
    {
        base.OnCreate();
        ServiceInitializer.RegisterInstance<IInfoNoticeController>(this);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsShowing && _infoNotices is [var head, ..] && !HasPlace(head))
        {
            // Under a covered screen it would never end.
            if (head.IsAlive())
                head.End();
            else
                ShowNext();
        }
        else if (!IsShowing && _infoNotices.Count > 0)
        {
            ShowNext();
        }
    }

    protected override void OnDestroy()
    {
        ServiceInitializer.UnregisterInstance<IInfoNoticeController>(this);
        base.OnDestroy();
    }

    private static bool HasPlace(InfoNotice notice) => notice.IsAlive() && notice.SceneObject.Parent?.ActiveInHierarchy == true;

    private static bool IsSame(InfoNotice notice, InfoNoticeType type, string message) => notice.InfoNoticeType == type && notice.Message == message;

    private InfoNotice? Find(InfoNoticeType type, string message) => _infoNotices.Find(notice => notice.IsAlive() && IsSame(notice, type, message));

    private InfoNotice? Create(InfoNoticeType type, string message, Control? source, Action? completion)
    {
        var home = type == InfoNoticeType.ButtonDescription ? this : source ?? TimeMachine ?? this;
        var notice = TemplateParts.Create<InfoNotice>($"{BasePath}/{type}InfoNotice", home.SceneObject, made => made.InfoNoticeType = type);
        if (notice == null)
            return null;
        notice.Message = message;
        if (type == InfoNoticeType.ButtonDescription && source != null)
        {
            // Below what stands in the upper half, above all else.
            var away = (source.DesignSize.Y / 2) + notice.SourceBorder;
            if (source.PixelPosition.Y > 0)
                away = -away - notice.DesignSize.Y;
            // Over the middle of the control, as far as the screen has room.
            var room = Math.Max((Screen.Width / PixelScale / 2) - (notice.DesignSize.X / 2) - notice.SourceBorder, 0);
            var aside = Math.Clamp(source.PixelPosition.X / PixelScale, -room, room);
            notice.BorderMin = new(2 * aside, ((source.PixelPosition.Y + (Screen.Height / 2)) / PixelScale) + away);
        }
        else if (home == this)
        {
            // At the upper edge of the other screens stand their names and the ways back.
            (notice.Anchor, notice.BorderMin) = ([AnchorRule.CENTER, AnchorRule.MIN_SIDE], new(0, AboveLowerEdge));
        }

        notice.NoticeHidden = completion;
        notice.SceneObject.Active = false;
        return notice;
    }

    private void ShowNext()
    {
        for (var i = _infoNotices.Count - 1; i >= 0; i--)
        {
            // One whose control has gone went with it.
            var its = _infoNotices[i];
            if (its.IsAlive() && !_removedNotices.Remove(its))
                continue;
            _infoNotices.RemoveAt(i);
            if (its.IsAlive())
                its.SceneObject.Destroy();
        }

        var next = _infoNotices.FindIndex(HasPlace);
        IsShowing = next >= 0;
        if (!IsShowing)
            return;
        var notice = _infoNotices[next];
        _infoNotices.RemoveAt(next);
        _infoNotices.Insert(0, notice);
        notice.Show(() =>
        {
            _infoNotices.Remove(notice);
            notice.SceneObject.Destroy();
            ShowNext();
        });
    }
}
