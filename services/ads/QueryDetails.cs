/*
 * Holds the GraphQL texts for the ad server: a query for the ads of several places, and two
 * mutations for the start and the finish of a showing. The ad fragment asks for the fields that
 * BaseAd requires, so dropping one there makes its constructor throw. Line endings are turned into
 * \n, which keeps the text the same whatever endings the source file has.
 */
using Ostrel.Service.Media;

namespace Ostrel.Service.Ads;

/// <summary>The questions to the ad server.</summary>
public static class QueryDetails
{
    // The server knows this text by its hash: not a blank may change.
    public static readonly string ChannelDetails = """
        query adUnits($adUnitIds: [AdUnitID!]!, $langCode: AdLangCode, $imageLangCode: LangCode, $tzOffset: TimeZoneOffset,
          $excludeTags: [String!], $supportedAdTypes: [AdTypename!]) {
          adUnits(ids: $adUnitIds) {
            id
            ad (langCode: $langCode, tzOffset: $tzOffset, excludeTags: $excludeTags, supportedAdTypes: $supportedAdTypes) {
              ...ad
            }
          }
        }
        fragment ad on Ad {
          id
          campaignId
          adId
          __typename
          expiresAt
          adUnitTriggerCountDelay
          sessionStartSecDelay
          initialSessionsCountDelay
          title
          text
          actions {
            id
            targetUrl
            title
          }
          ...imageAd
          ...videoAd
        }
        fragment imageAd on ImageAd {
          image {
            id
            content (langCode: $imageLangCode) {
              langCode
              name
              description
              copyrights {
                author
                url
              }
              sourceUrl
              thumbnails {
                ...mediaFile
              }
              downloadUrl
            }
          }
        }
        fragment videoAd on VideoAd {
          videoUrl
        }

        """.ReplaceLineEndings("\n") + MediaFileQueryDetails.MediaFileFragmentDetails.ReplaceLineEndings("\n");

    /// <summary>
    /// The variable has to be sent under the name adId, though the field takes it as id.
    /// </summary>
    public const string StartAdImpressionDetails = "mutation adImpressionStart($adId: AdID!) { adImpressionStart(id: $adId) }";

    /// <summary>
    /// Both variables are marked as required, so a finish can't be told without the ID of an
    /// action.
    /// </summary>
    public const string FinishAdImpressionDetails =
        "mutation adImpressionFinish($adId: AdID!, $actionId: ActionID!) { adImpressionFinish(id: $adId, actionId: $actionId) }";
}
