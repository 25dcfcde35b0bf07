/*
 * Joins a player and a window for the length of a scripted piece. TakeFilms looks up the stop and
 * hands it a function that sets up a Recording, runs the action and lets some more seconds pass.
 * Meanwhile the player's eachFrame hook calls Write, which asks Moves for the changes and saves
 * the pictures. A recording takes over the hook and the step of the player until it is destroyed,
 * so two of them must not overlap.
 */
#include "app/tour/film/film.h"

#include <fstream>

#include "app/tour/film/moves.h"
#include "app/tour/film/stops.h"
#include "app/tour/player.h"
#include "engine/text/format.h"

namespace {

namespace fs = std::filesystem;

constexpr double FRAME = 1 / 60.0;
// In the order of Move::Kind, which is the index; a plain move leaves its column empty.
constexpr const char* KINDS[] = {"comes", "", "goes"};

// Writes each frame that the player plays, as long as it lives.
class Recording {
public:
    Recording(Player& player, Window& window, const fs::path& folder)
        : player_(player), window_(window), folder_(folder) {
        // A shorter film would otherwise leave the last pictures of a longer one in the folder.
        fs::remove_all(folder);
        fs::create_directories(folder);
        moves_.open(folder / "moves.txt");
        moves_ << "frame\tx\ty\twidth\theight\ttilt\talpha\tobject\n";
        player.eachFrame = [this] { Write(); };
        player.step = FRAME;
        // The first look reports nothing and is only kept for comparison, so what is there already
        // does not count as coming in frame 1.
        watch_.SinceLastFrame();
    }
    ~Recording() {
        player_.eachFrame = nullptr;
        player_.step = Player::STEP;
    }
    Recording(const Recording&) = delete;

private:
    void Write() {
        ++frame_;
        for (const Moves::Move& move : watch_.SinceLastFrame()) {
            const Sight& at = move.sight;
            moves_ << Format("{0}\t{1:0.0}\t{2:0.0}\t{3:0.0}\t{4:0.0}\t{5:0.0}\t{6:0.00}\t{7}\t{8}\n", frame_,
                             at.place.x, at.place.y, at.size.x, at.size.y, at.tilt, at.alpha, move.object,
                             KINDS[move.kind]);
        }
        if (frame_ % 2 == 0) window_.SavePicture(folder_ / (Format("{0:0000}", frame_) + ".png"));
    }

    Player& player_;
    Window& window_;
    const fs::path folder_;
    std::ofstream moves_;
    Moves watch_;
    int frame_ = 0;
};

}  // namespace

void Tour::TakeFilms(Player& player, Window& window, const fs::path& folder, const std::string& stop) {
    const Film film = [&](const char* name, double seconds, const std::function<void()>& act) {
        const Recording recording(player, window, folder / name);
        act();
        player.Pass(seconds);
    };
    FilmStopNamed(stop)(player, film);
}
