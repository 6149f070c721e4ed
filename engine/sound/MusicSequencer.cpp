#include "engine/sound/MusicSequencer.h"

#include <algorithm>
#include <cmath>

static constexpr size_t MaxNotes = 64;
static constexpr float FadeOutSeconds = 1.6f, LevelSeconds = 2, PauseSeconds = 0.5f;

// Moves the value towards the target, at a rate that would take it from 0 to 1 in `seconds`.
static void Approach(float& value, float target, float seconds, int frames) {
    float step = float(frames) / (seconds * SampleRate);
    value = value < target ? std::min(value + step, target) : std::max(value - step, target);
}

void MusicSequencer::Execute(MusicCommand& command) {
    switch (command.kind) {
        case MusicCommand::Volume:
            volume = command.volume;
            return;
        case MusicCommand::Pause:
            isPaused = true;
            return;
        case MusicCommand::Continue:
            isPaused = false;
            return;
        case MusicCommand::Play:
            break;
    }
    bool isSame = !pieces.empty() && pieces.back().score == command.score;
    if (isSame) pieces.back().level = command.level;
    hasNext = !isSame;
    next = isSame ? MusicCommand() : std::move(command);
}

MusicSequencer::Piece* MusicSequencer::FindPiece(int number) {
    auto found = std::ranges::find(pieces, number, &Piece::number);
    return found != pieces.end() ? &*found : nullptr;
}

void MusicSequencer::BeginNext() {
    for (Piece& piece : pieces) piece.isFadingOut = true;
    Piece piece;
    piece.number = ++latestNumber;
    piece.level = next.level;
    for (const MusicTrack& track : next.score->tracks)
        piece.trackVolumes.push_back(
            track.level <= next.level && next.level <= track.lastLevel ? 1.0f : 0.0f);
    piece.score = std::move(next.score);
    pieces.push_back(std::move(piece));
    if (next.stinger) {
        Note note;
        note.held = int64_t(next.stinger->size());
        note.samples = std::move(next.stinger);
        notes.push_back(std::move(note));
    }
    hasNext = false;
}

int MusicSequencer::FramesToBar() const {
    if (pieces.empty() || next.isNow) return 0;
    const Piece& piece = pieces.back();
    return int((piece.score->bar - piece.position % piece.score->bar) % piece.score->bar);
}

void MusicSequencer::Render(float* stereo, float* reverb, int frames) {
    Approach(currentVolume, isPaused ? 0 : volume, PauseSeconds, frames);
    if (isPaused && currentVolume <= 0) return;  // the piece is frozen, and continues here later
    while (frames > 0) {
        int chunk = frames;
        if (hasNext && next.wait <= 0) {
            int toBar = FramesToBar();
            if (toBar == 0)
                BeginNext();
            else
                chunk = std::min(chunk, toBar);
        }
        next.wait -= float(chunk) / SampleRate;
        RenderChunk(stereo, reverb, chunk);
        stereo += 2 * chunk;
        reverb += chunk;
        frames -= chunk;
    }
}

void MusicSequencer::RenderChunk(float* stereo, float* reverb, int frames) {
    for (Piece& piece : pieces) {
        if (piece.isFadingOut) Approach(piece.volume, 0, FadeOutSeconds, frames);
        for (size_t i = 0; i < piece.trackVolumes.size(); ++i) {
            const MusicTrack& track = piece.score->tracks[i];
            bool isIn = track.level <= piece.level && piece.level <= track.lastLevel;
            Approach(piece.trackVolumes[i], isIn ? 1 : 0, LevelSeconds, frames);
        }
        StartNotes(piece, frames);
    }
    for (Note& note : notes) AddNote(note, stereo, reverb, frames);
    std::erase_if(notes, [](const Note& note) { return note.isOver; });
    std::erase_if(pieces, [](const Piece& piece) { return piece.volume <= 0; });
}

void MusicSequencer::StartNotes(Piece& piece, int frames) {
    const MusicScore& score = *piece.score;
    if (score.length == 0) return;  // its file has errors
    int done = 0;
    while (done < frames) {
        int chunk = std::min(frames - done, int(score.length - piece.position));
        for (; piece.nextNote < score.notes.size(); ++piece.nextNote) {
            const MusicNote& scoreNote = score.notes[piece.nextNote];
            if (scoreNote.start >= piece.position + uint32_t(chunk)) break;
            if (piece.trackVolumes[scoreNote.track] <= 0 || notes.size() >= MaxNotes) continue;
            if (scoreNote.chance < 1 && !soundRandom.Chance(scoreNote.chance)) continue;
            Note note;
            note.samples = score.sounds[scoreNote.sound];
            note.piece = piece.number;
            note.track = scoreNote.track;
            note.delay = done + int(scoreNote.start - piece.position);
            note.speed = scoreNote.speed;
            note.strength = scoreNote.strength;
            note.held = scoreNote.length;
            note.release = score.tracks[scoreNote.track].release;
            notes.push_back(std::move(note));
        }
        piece.position += uint32_t(chunk);
        done += chunk;
        if (piece.position < score.length) continue;
        piece.position = 0;
        piece.nextNote = 0;
    }
}

void MusicSequencer::AddNote(Note& note, float* stereo, float* reverb, int frames) {
    float left = note.strength * currentVolume, right = left, room = 0.3f;
    if (note.piece) {
        const Piece* piece = FindPiece(note.piece);
        if (!piece) {
            note.isOver = true;
            return;
        }
        const MusicTrack& track = piece->score->tracks[note.track];
        float strength = piece->volume * piece->trackVolumes[note.track];
        left *= strength * track.left;
        right *= strength * track.right;
        room = track.room;
    }
    if (note.position == 0) {
        note.left = left;
        note.right = right;
    }
    int first = std::exchange(note.delay, 0);
    float leftStep = (left - note.left) / float(frames - first);
    float rightStep = (right - note.right) / float(frames - first);
    float fadeStep = 1 / (std::max(note.release, 0.01f) * SampleRate);
    const Samples& samples = *note.samples;
    for (int i = first; i < frames; ++i) {
        size_t at = size_t(note.position);
        if (at + 1 >= samples.size() || note.fade <= 0) {
            note.isOver = true;
            return;
        }
        float here = samples[at];
        float sample = here + float(note.position - double(at)) * (samples[at + 1] - here);
        sample *= note.fade * note.fade / 32768;
        stereo[2 * i] += sample * note.left;
        stereo[2 * i + 1] += sample * note.right;
        reverb[i] += sample * (note.left + note.right) * room / 2;
        note.left += leftStep;
        note.right += rightStep;
        if (--note.held < 0) note.fade -= fadeStep;
        note.position += note.speed;
    }
}
