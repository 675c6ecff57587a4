using System.Collections;

namespace Ostrel.NoctovaPro;

/// <summary>A card over our own sky, on a glass as high as its texts.</summary>
public abstract class SharingSkyCard : BaseSharing
{
    /// <summary>Pixels that the content needs below title, place and time.</summary>
    protected float ContentHeight { get; set; }

    /// <summary>It leaves a row less to the content.</summary>
    protected bool HasLongTitle
    {
        get
        {
            AdjustTitle(title, DefaultFrameSize, expectedTitleHeight);
            return IsLongText(title, expectedTitleHeight / 2f);
        }
    }

    protected override void Arrange()
    {
        AdjustTitle(title, DefaultFrameSize, expectedTitleHeight);
        title.BorderMax = title.BorderMax with { Y = title.BorderMin.Y };
        var top = title.BorderMin.Y + title.DesignSize.Y + offset;
        topBarControl.BorderMax = topBarControl.BorderMax with { Y = top };
        top += TopBarHeight + (2 * offset);
        content.BorderMax = content.BorderMax with { Y = top };
        var height = (int)(top + ContentHeight + content.BorderMin.Y);
        glassControl.DesignSize = new(0, height);
        glass.Fit(new(DefaultFrameSize, height), false);
    }

    /// <summary>The picture is taken once, so it waits for the icons, which may be read for the first time.</summary>
    protected void BeReadyWith(params SharingRows[] lists)
    {
        if (lists.Any(static it => it.IsWaiting))
            Run(Wait());
        else
            OnControlIsReady();

        IEnumerator Wait()
        {
            while (lists.Any(static it => it.IsWaiting))
                yield return null;
            OnControlIsReady();
        }
    }

    /// <summary>What is empty says so.</summary>
    protected void ShowMessage(SpriteText text, string message)
    {
        (text.Text, text.BorderMax) = (message, new(0, ContentHeight));
        ContentHeight += text.DesignSize.Y;
        text.SceneObject.Active = true;
    }
}
