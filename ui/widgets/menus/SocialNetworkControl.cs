using Ostrel.Service.Links;

namespace Ostrel;

/// <summary>Buttons for the program's own pages on other sites. The edition says where they are; a button without a page isn't shown.</summary>
public sealed class SocialNetworkControl : Control
{
    /// <summary>Set by the template; their objects' names say which page each one opens.</summary>
    public IReadOnlyList<Button> SocialNetworks { get; set; } = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var button in SocialNetworks)
        {
            button.SetActive(GetHref(button.SceneObject.Name).Length > 0);
            button.OnButtonClick = static pressed => OpenURLManager.OpenURL(GetHref(pressed.SceneObject.Name));
        }
    }

    private static string GetHref(string buttonName) => buttonName switch
    {
        "FacebookButton" => Edition.Text("facebookPage"),
        "InstagramButton" => Edition.Text("instagramPage"),
        "TwitterButton" => Edition.Text("twitterPage"),
        "MediumButton" => Edition.Text("blog"),
        "YouTubeButton" => Edition.Text("videoChannel"),
        "TikTokButton" => Edition.Text("tiktokPage"),
        _ => "",
    };
}
