#include "tests/support/greetings.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/SequenceData.h"

namespace zezuvuro {

void skipGreetings()
{
    const Ref<SaveManager> saves = SaveManager::instance();
    saves->listen(SaveManager::GAME_DATA_LOADED, {saves, [](Event& loaded) {
                                                      const Ref<PlayerInfo> player = CoreEngine::playerInfo();
                                                      player->hasAcceptedTermsOfService = true;
                                                      player->updateLastDailyRewardReceivedTime();
                                                      if (const Value news = loaded.data()["messageOfTheDay"];
                                                          news.isRecord())
                                                          player->setLastReadNews(toText(news["messageId"]));
                                                  }});
}

void skipTutorials()
{
    const Ref<SaveManager> saves = SaveManager::instance();
    saves->listen(
        SaveManager::GAME_DATA_LOADED, {saves, [] {
                                            for (const Ref<TutorialData>& tutorial : allDefinitions<TutorialData>())
                                                StaticDataManager::instance()->removeStaticData(tutorial);
                                        }});
}

} // namespace zezuvuro
