/*
 * Holds the GraphQL query whose fields NewsQuizData.Parse reads by the same names; line endings
 * are forced to \n, so that the text doesn't depend on how the source was saved.
 */
namespace Ostrel.NoctovaPro;

/// <summary>The question for a quiz.</summary>
internal static class NewsQuizQueryDetails
{
    /// <summary>
    /// The operation's name in the query text below: rename one and the other must follow.
    /// </summary>
    public const string Name = "promoQuiz";

    // The server knows this text by its hash: not a blank may change.
    public static readonly string PromoQuiz = """
        query promoQuiz($langCode: LangCode) {
          promoQuiz {
            id
            content(langCode: $langCode) {
              title
              startButton
              mediaItem {
                ... on Image {
                  id
                  content(langCode: $langCode) {
                    sourceUrl
                    thumbnails {
                      fileName
                      etag
                      width
                      height
                      length
                      contentType
                      __typename
                    }
                  }
                }
              }
            }
          }
        }
        """.ReplaceLineEndings("\n");
}
